#pragma once
#include "Core/Record.h"

namespace Orvane2 {

void ReadConfigAsset(const Core::RecordType& type, void* config);

// Values that hold for the whole game and that no rule needs: content/configs has a file for each such record.
//
//     const double patience = ConfigAsset<GameConfig>().generateResourceInterval;
template <class T>
const T& ConfigAsset() {
    static const T config = [] {
        T read;
        ReadConfigAsset(T::Type(), &read);
        return read;
    }();
    return config;
}

}  // namespace Orvane2
