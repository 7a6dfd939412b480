#pragma once
#include "Orvane2/Social/MessageManager.h"
#include "Orvane2/Widgets/PopUpUiController.h"

namespace Orvane2 {

// What one can do about a line of the fleet's chat, beside it.
class PopUpUserOptionUi : public PopUpUiAbstract {
public:
    static constexpr const char* TemplatePath = "PopUpUserOptionUi";
    ChatLine Line;

    void OnUserProfileClicked();
    void OnInspectClicked();
    Engine::Routine OnReportClicked();  // stays open for whoever thinks better of it
    COMPONENT
};

// Pop-ups that lie over the menu panel in which something was touched.
PopUpUiController& PopUpsOver(const Engine::Object& touched);

}  // namespace Orvane2
