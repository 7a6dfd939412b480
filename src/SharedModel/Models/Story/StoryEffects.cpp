/*
 * Reads the effects and the map position that a story's text sets for a node. The two effect lists
 * share ParseItems, which splits at the commas and hands each item to a reader of its own; the
 * position is read separately. On failure the result is empty and errorMsg says why. An empty list
 * alone is no sign of failure, so callers have to look at the message.
 */
#include "SharedModel/Models/Story/StoryEffects.h"

#include "Core/Format.h"
#include "Core/Numbers.h"
#include "Core/Strings.h"
#include "SharedModel/Models/Designs/Asset.h"

namespace SharedModel {

DESCRIBE(UiEffect)
    MEMBER(UiEffectType, Key("ue"))
    MEMBER(DurationInSeconds, Key("di"))
END

DESCRIBE(SoundEffect)
    MEMBER(AssetDesignId, Key("adi"))
    MEMBER(SoundPlayMode, Key("spm"))
END

DESCRIBE(DungeonMapPosition)
    MEMBERS(X, Y)
END

using Core::FormatText, Core::SplitKeepEmpty, Core::Text;

// Reads the items between the commas. The first that fails ends the list: `read` gives its message, or "".
template <class Effect, class Read>
static std::vector<Effect> ParseItems(std::string_view text, Text& errorMsg, Read read) {
    // Cleared first, so that a message left from an earlier call is not taken for a failure of
    // this one.
    errorMsg = nullptr;
    std::vector<Effect> effects;
    // No text means no effects and counts as success, not as a malformed item.
    if (text.empty()) return effects;
    for (std::string_view item : SplitKeepEmpty(text, ',')) {
        // The effect is already in the list when the reader fills it in through the reference.
        const std::string error = read(item, effects.emplace_back());
        if (error.empty()) continue;
        errorMsg = error;
        // Items read before the failing one are dropped too: "ScreenShake:2,Foo:1" gives no
        // effects at all, only the message about Foo.
        return {};
    }
    return effects;
}

std::vector<UiEffect> UiEffect::Parse(std::string_view text, Text& errorMsg) {
    return ParseItems<UiEffect>(text, errorMsg, [&](std::string_view item, UiEffect& effect) -> std::string {
        const std::vector<std::string_view> parts = SplitKeepEmpty(item, ':');
        if (parts.size() != 2)
            return FormatText(
                "'{0}' inside '{1}' of a UiEffect is invalid. "
                "(format eg: uieffects => ScreenShake:2, FlashingRedBorder:2)",
                item, text);
        // The duration is checked before the type, so an item with both halves wrong is reported
        // for its duration.
        const std::optional<int> duration = Core::TryParseInt(parts[1]);
        if (!duration)
            return FormatText("{0} is not a valid int for duration in '{1}' inside '{2}'", parts[1], item, text);
        if (!Core::TryParseEnum(parts[0], effect.UiEffectType))
            return FormatText("{0} is not a valid UiEffectType  in '{1}' inside '{2}'", parts[0], item, text);
        effect.DurationInSeconds = *duration;
        return "";
    });
}

std::vector<SoundEffect> SoundEffect::Parse(std::string_view text, Text& errorMsg) {
    return ParseItems<SoundEffect>(text, errorMsg, [&](std::string_view item, SoundEffect& effect) -> std::string {
        const std::vector<std::string_view> parts = SplitKeepEmpty(item, ':');
        // "asset:4@loop" splits into "asset" and "4@loop", and the latter into "4" and "loop". An
        // item without a colon is its own last part, so it can be split here before the check
        // below refuses it.
        const std::vector<std::string_view> sound = SplitKeepEmpty(parts.back(), '@');
        if (parts.size() != 2 || sound.size() != 2)
            return FormatText(
                "'{0}' inside '{1}' of a SoundEffect is invalid. "
                "(format eg: soundeffects => asset:4@loop,asset:3@once)",
                item, text);
        const std::optional<int> assetId = Core::TryParseInt(sound[0]);
        if (!assetId)
            return FormatText("{0} is not a valid int for sound asset id in '{1}' inside '{2}'", sound[0], item, text);
        // The asset is looked up while the text is read, so the asset designs have to be loaded
        // before any story with sounds.
        const Asset* const asset = Asset::FindById(*assetId);
        if (!asset) return FormatText("Asset {0} not found in '{1}' inside '{2}'", *assetId, item, text);
        if (asset->AssetType != AssetType::Sound)
            return FormatText("Asset {0} is not sound in '{1}' inside '{2}'", *assetId, item, text);
        if (!Core::TryParseEnum(sound[1], effect.SoundPlayMode))
            return FormatText("{0} is not a valid SoundPlayMode  in '{1}' inside '{2}'", sound[1], item, text);
        effect.AssetDesignId = *assetId;
        return "";
    });
}

std::optional<DungeonMapPosition> DungeonMapPosition::Parse(std::string_view text, Text& errorMsg) {
    errorMsg = nullptr;
    // Spaces go everywhere, so "4 , 2" reads like "4,2". The parts below are views into this
    // string, which must therefore live as long as they do.
    const std::string plain = Core::ReplaceAll(Core::Trim(text), " ", "");
    const std::vector<std::string_view> parts = SplitKeepEmpty(plain, ',');
    // Both ends are read before the parts are counted. A lone "4" yields 4 for both x and y, and
    // only the size check below refuses it.
    const std::optional<int> x = Core::TryParseInt(parts.front()), y = Core::TryParseInt(parts.back());
    if (parts.size() != 2 || !x || !y) {
        errorMsg = FormatText("Invalid map position {0}. Format {position => x,y}", text);
        return {};
    }
    // Rows are numbered up to 2: "4,2" is accepted, while "4,3" gets this message of its own.
    if (*y >= 3) {
        errorMsg = FormatText("Invalid map position {0}. Y cannot be greater than 2", text);
        return {};
    }
    return DungeonMapPosition{*x, *y};
}

}  // namespace SharedModel
