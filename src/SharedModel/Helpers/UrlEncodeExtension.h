#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

// A record as the query of a GET request: one pair for each value that is not null, its key the value's path, such as
// "DesignSummary.BackgroundVersion" or "Items[0]".
struct UrlEncodeExtension {
    static OrderedMap<std::string, std::string> ToKeyValue(const Core::RecordType& type, const void* record);
    static std::string ToFormData(const OrderedMap<std::string, std::string>& values);
    template <class T>
    static std::string ToFormData(const T& record) {
        return ToFormData(ToKeyValue(Core::TableOf(record), &record));
    }
};

}  // namespace SharedModel
