/*
 * Sets the parts of one property line; text-only mode swaps the bar's text for the centred title
 * but leaves barFrame to SetActiveBar.
 */
#include "TenvoEngine/Widgets/AttributeMenuItem.h"

namespace TenvoEngine {

DESCRIBE_COMPONENT(AttributeMenuItem, Engine::Component)
    MEMBERS(titleText, barText, centerText, barFrame, centerTitleG0, currentBar, upgradeBar)
END

void AttributeMenuItem::SetTextOnly(bool textOnly) {
    centerTitleG0->SetActive(textOnly);
    barText->Object().SetActive(!textOnly);
}

void AttributeMenuItem::SetCurrentUpgradeBarProgress(float part) {
    // Even a part of 0 makes the bar active.
    upgradeBar->Object().SetActive(true);
    upgradeBar->SetFillAmount(part);
}

}  // namespace TenvoEngine
