#include "Orvane2/Helpers/ColorHelper.h"

#include "Core/Numbers.h"
#include "Core/Strings.h"
#include "Orvane2/Assets/ViewConfigs.h"
#include "SharedModel/Models/Designs/ColorJson.h"

namespace Orvane2 {

using Engine::Color, SharedModel::AllianceMembership, SharedModel::Rarity;

static constexpr Color White{1, 1, 1, 1};

Color ColorHelper::GetColor(ColorPresets preset) {
    switch (preset) {
        case ColorPresets::Highlight: return {0.24f, 0.85f, 0.93f};
        case ColorPresets::CCHighlight: return {0.24f, 1, 0.93f};
        case ColorPresets::Common: return Rgb(170, 179, 182);
        case ColorPresets::Elite: return Rgb(230, 241, 245);
        case ColorPresets::Unique: return Rgb(0, 161, 217);
        case ColorPresets::Epic: return Rgb(151, 104, 209);
        case ColorPresets::Hero: return Rgb(254, 180, 28);
        case ColorPresets::Special: return Rgb(255, 255, 132);
        case ColorPresets::Legendary: return Rgb(239, 195, 67);
        case ColorPresets::Trophy: return {1, 0.82f, 0.01f};
        case ColorPresets::LightGray: return {0.67f, 0.67f, 0.67f};
        case ColorPresets::Purple: return {0.5f, 0, 0.5f};
        case ColorPresets::Orange: return {1, 0.5f, 0};
        case ColorPresets::Brown: return {0.6f, 0.4f, 0.2f};
        case ColorPresets::Tenvora: return Rgb(255, 235, 4);
    }
    return White;
}

Color ColorHelper::GetFleetPositionColor(AllianceMembership membership) {
    switch (membership) {
        case AllianceMembership::FleetAdmiral:
        case AllianceMembership::ViceAdmiral: return Rgb(255, 187, 0);
        case AllianceMembership::Ensign: return Rgb(144, 0, 255);
        case AllianceMembership::Candidate: return Rgb(0, 140, 255);
        default: return White;
    }
}

std::string ColorHelper::ColorString(std::string_view text, Color color) {
    return "<color=" + Core::Upper(color.WithAlpha(1).ToHex()) + ">" + std::string(text) + "</color>";
}
std::string ColorHelper::ColorString(std::string_view text, ColorPresets preset) {
    return ColorString(text, GetColor(preset));
}
std::string ColorHelper::ColorUiString(std::string_view text, int colorUiPreset) {
    const std::vector<Color>& presets = ConfigAsset<ColorConfig>().colorUiPreset;
    const bool isKnown = colorUiPreset >= 0 && colorUiPreset < std::ssize(presets);
    return isKnown ? ColorString(text, presets[colorUiPreset]) : std::string(text);
}

bool ColorHelper::IsColorChanged(const SharedModel::ColorJson* color) {
    return color && color->Hue >= 0 && color->Saturation >= 0 && color->Brightness >= 0;
}

Color ColorHelper::ChangeBy(const SharedModel::ColorJson& color) {
    return {1 - color.Hue, color.Saturation, color.Brightness};
}

Color ORVColor::MainColor(Rarity rarity) {
    switch (rarity) {
        case Rarity::Elite: return White;
        case Rarity::Unique: return ColorHelper::Rgb(0x30, 0xb0, 0xff);
        case Rarity::Epic: return ColorHelper::Rgb(0xb6, 0x5c, 0xff);
        case Rarity::Hero: return ColorHelper::Rgb(0xff, 0xbb, 0x00);
        case Rarity::Special: return ColorHelper::Rgb(0xff, 0xff, 0x26);
        case Rarity::Legendary: return ColorHelper::Rgb(0xff, 0x73, 0x00);
        default: return ColorHelper::Rgb(0xa8, 0xa8, 0xa8);
    }
}

std::optional<Color> ORVColor::ConvertToColor(std::string_view text) {
    if (text.empty()) return std::nullopt;
    if (!Core::Contains(text, ",")) return Color::Parse(text.starts_with('#') ? text : "#" + std::string(text));
    const std::vector<std::string_view> parts = Core::SplitKeepEmpty(text, ',');
    if (parts.size() != 3) return std::nullopt;
    float numbers[3];
    for (size_t i = 0; i < 3; ++i) {
        const std::optional<double> number = Core::TryParseDouble(Core::Trim(parts[i]));
        if (!number) return std::nullopt;
        numbers[i] = static_cast<float>(*number);
    }
    return Color{numbers[0], numbers[1], numbers[2]};
}

// ---- Named, but read by nobody ----

Color ColorHelper::GetColorPatern(int uiPreset) {
    static constexpr Color presets[] = {Rgb(0, 0, 0),    Rgb(0, 242, 255), Rgb(153, 240, 255), Rgb(255, 234, 43),
                                        Rgb(0, 28, 62),  Rgb(0, 13, 28),   Rgb(0, 123, 255),   Rgb(0, 162, 255),
                                        Rgb(0, 255, 38), Rgb(224, 2, 84),  Rgb(56, 73, 99),    Rgb(108, 121, 147),
                                        Rgb(0, 90, 186)};
    return uiPreset >= 0 && uiPreset < std::ssize(presets) ? presets[uiPreset] : White;
}

}  // namespace Orvane2
