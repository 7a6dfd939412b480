#include "Orvane2/Ships/Rooms/RoomWidgets.h"

#include <fmt/format.h>

#include <algorithm>

#include "Orvane2/Assets/Assets.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/ModelServices.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(RoomProgressBarUi, Engine::Component)
    MEMBERS(progressBar, progressValueTxt, progressTimeTxt)
END

DESCRIBE_COMPONENT(RoomWarningOverlayUi, Engine::Component)
    MEMBERS(warningIcon, warningText, inProgressLineColor, hintLineColor)
END

void RoomProgressBarUi::UpdateProgressBar(int current, int maximum) {
    progressBar->SetFillAmount(
        std::clamp(static_cast<float>(current) / static_cast<float>(std::max(maximum, 1)), 0.0f, 1.0f));
    progressValueTxt->SetText(fmt::format("{}/{}", current, maximum));
}

void RoomProgressBarUi::UpdateProgressBar(int current, int maximum, int seconds, bool showTime) {
    UpdateProgressBar(current, maximum);
    progressTimeTxt->Object().SetActive(seconds >= 1);
    progressTimeTxt->SetText(showTime
                                 ? fmt::format("{:02}:{:02}:{:02}", seconds / 3600, seconds / 60 % 60, seconds % 60)
                                 : SharedModel::DateTimeHelper::ToReadableDateString(seconds));
}

std::string_view RoomWarningOverlayUi::GetWarningByRoomWarningType(RoomWarningType type) {
    switch (type) {
        case RoomWarningType::RecommendBuildAmmo: return "BUILD AMMO";
        case RoomWarningType::BuildingAmmoInProgress: return "BUILDING AMMO";
        case RoomWarningType::Researching: return "RESEARCHING";
        case RoomWarningType::ResearchAvailable: return "AVAILABLE";
        default: return "";  // a countdown says it
    }
}

void RoomWarningOverlayUi::UpdateUi(RoomWarningType type) {
    const bool isHint = type == RoomWarningType::RecommendBuildAmmo || type == RoomWarningType::ResearchAvailable;
    const Engine::Color color = isHint ? hintLineColor : inProgressLineColor;
    const std::string_view text = GetWarningByRoomWarningType(type);
    Object().SetActive(!text.empty());
    warningText->SetText(SharedModel::Translate(text));
    warningText->SetColor(color);
    warningIcon->SetColor(color);
    LoadAsset(*warningIcon, ConfigAsset<AssetConfig>().GetRoomWarningSpriteIcon(type));
}

void RoomWarningOverlayUi::LateUpdate() {
    constexpr float Usual = 0.5f, PartOfRoom = 0.9f;
    const float width = std::max(Object().Rectangle().Width, 1.0f);
    const float scale = std::min(Usual, PartOfRoom * Object().Parent()->Rectangle().Width / width);
    if (Object().Placement().Scale.x != scale) Object().SetScale({scale, scale, 1});
}

}  // namespace Orvane2
