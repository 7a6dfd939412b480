#pragma once
#include <functional>
#include <string>
#include <vector>

#include "Core/Enum.h"

namespace Orvane2 {

ENUM(ButtonColorState, Active = 0, Inactive = 1)
ENUM(ButtonSpriteState, Open = 0, Closed = 1)

struct FilterButtonState {
    ButtonColorState BtColorState = ButtonColorState::Active;
    ButtonSpriteState BtSpriteState = ButtonSpriteState::Open;
};

// One row of display options: a tap goes on to its next choice.
struct FilterOptionCellData {
    struct FilterButtonData {
        std::string ButtonName;
        FilterButtonState BtState;
        std::function<void()> ButtonAction;
        bool InitButtonData = false;  // the choice at the beginning
    };
    std::vector<FilterButtonData> ButtonDatas;
};

// A row that turns something off and on.
inline void AddActiveInactiveOption(std::vector<FilterOptionCellData>& rows, std::string name, FilterButtonState off,
                                    FilterButtonState on, std::function<void(bool)> filter, bool isActive) {
    rows.push_back(
        {{{name, off, [filter] { filter(false); }, !isActive}, {name, on, [filter] { filter(true); }, isActive}}});
}

}  // namespace Orvane2
