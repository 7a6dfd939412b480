#pragma once
#include <optional>

#include "Core/Enum.h"
#include "Engine/Math.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/User/UserTypes.h"

namespace SharedModel {
struct ColorJson;
}

// The colours that mean the same on every screen; those of fleets and chats wait for the harbour.
namespace Orvane2 {

ENUM(ColorPresets, Highlight = 0, CCHighlight = 1, Common = 2, Elite = 3, Unique = 4, Epic = 5, Hero = 6, Special = 7,
     Legendary = 8, Trophy = 9, LightGray = 10, Purple = 11, Orange = 12, Brown = 13, Tenvora = 14)

namespace ColorHelper {

constexpr Engine::Color Rgb(int red, int green, int blue) {
    return {static_cast<float>(red) / 255, static_cast<float>(green) / 255, static_cast<float>(blue) / 255};
}

Engine::Color GetColor(ColorPresets preset);
Engine::Color GetFleetPositionColor(SharedModel::AllianceMembership membership);

// A text that shows in a colour.
std::string ColorString(std::string_view text, Engine::Color color);
std::string ColorString(std::string_view text, ColorPresets preset);
// In a colour of ColorConfig; as it is where there is none.
std::string ColorUiString(std::string_view text, int colorUiPreset);
// What a sentence is about.
inline std::string Highlighted(std::string_view text) { return ColorUiString(text, 0); }

bool IsColorChanged(const SharedModel::ColorJson* color);
// What figures are coloured with.
Engine::Color ChangeBy(const SharedModel::ColorJson& color);

// ---- Named, but read by nobody ----
inline constexpr Engine::Color StatBonusColor = Rgb(0, 255, 123), TrophyCountIncreaseTextColor = Rgb(0, 255, 123),
                               TrophyCountDecreaseTextColor = Rgb(255, 0, 64),
                               ProfileBarsAccentColor = Rgb(179, 179, 179), ClearWhiteColor{255, 255, 255, 0};
Engine::Color GetColorPatern(int uiPreset);  // white where there is none

}  // namespace ColorHelper

namespace ORVColor {

// Of our people before a trait changes them, as they are drawn.
inline constexpr Engine::Color EyeBaseColour = ColorHelper::Rgb(27, 22, 38),
                               HairBaseColour = ColorHelper::Rgb(168, 97, 74),
                               MouthBaseColour = ColorHelper::Rgb(107, 43, 46),
                               SkinBaseColour = ColorHelper::Rgb(223, 162, 126);

Engine::Color MainColor(SharedModel::Rarity rarity);
// As designs write it: "#ff7300", "ff7300", or "1, 0.5, 0".
std::optional<Engine::Color> ConvertToColor(std::string_view text);

}  // namespace ORVColor

}  // namespace Orvane2
