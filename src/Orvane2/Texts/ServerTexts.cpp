#include "Orvane2/Texts/ServerTexts.h"

#include <algorithm>
#include <span>

#include "Core/Format.h"
#include "Orvane2/Texts/PackagedTexts.h"
#include "SharedModel/ModelServices.h"

namespace Orvane2 {

using Core::Member, Core::RecordType, Core::ValueKind, Core::ValueType;

// ---- What is translated: `scripts/texts` reads these lists, too ----

static constexpr std::string_view Read[] = {"AchievementDescription",
                                            "AchievementTitle",
                                            "ActionTypeDescription",
                                            "ActionTypeName",
                                            "BonjourText",
                                            "CharacterDesignDescription",
                                            "CharacterDesignName",
                                            "CollectionDescription",
                                            "CollectionName",
                                            "ConditionTypeDescription",
                                            "ConditionTypeName",
                                            "Content",
                                            "CraftName",
                                            "CraftRecipeDescription",
                                            "CraftRecipeName",
                                            "Description",
                                            "DivisionName",
                                            "DrawDescription",
                                            "DrawName",
                                            "EffectName",
                                            "ItemDesignDescription",
                                            "ItemDesignName",
                                            "LongDescription",
                                            "MissileDesignName",
                                            "MissionDescription",
                                            "MissionTitle",
                                            "OptionTitle",
                                            "PlanetDescription",
                                            "PlanetName",
                                            "PrefixDescription",
                                            "PrologueDescription",
                                            "RaceName",
                                            "RequirementDescription",
                                            "ResearchDescription",
                                            "ResearchName",
                                            "RewardDescription",
                                            "RewardName",
                                            "RoomDescription",
                                            "RoomName",
                                            "RoomShortName",
                                            "SeasonDescription",
                                            "SeasonName",
                                            "ShipDescription",
                                            "ShortDescription",
                                            "ShortName",
                                            "StarSystemDescription",
                                            "StarSystemTitle",
                                            "Subtitle",
                                            "Title",
                                            "TraitName",
                                            "TrainingDescription",
                                            "TrainingName",
                                            "VipDescription",
                                            "VipName"};
// Whose "Name" belongs neither to a person nor to the code, which finds some designs by theirs.
static constexpr std::string_view Named[] = {"AbilityDesign",   "CharacterStatDesign", "ChallengeDesign",
                                             "FactionDesign",   "ItemCategoryDesign",  "LeagueDesign",
                                             "RoomComboDesign", "ShipSkinDesign",      "TaskDesign"};

static bool Holds(std::span<const std::string_view> names, std::string_view name) {
    return std::ranges::find(names, name) != names.end();
}

static bool IsRead(const RecordType& type, const Member& member) {
    return member.Type->Kind == ValueKind::Text &&
           (member.Name == "Name" ? Holds(Named, type.Name()) : Holds(Read, member.Name));
}

static void TranslateValue(const ValueType& type, void* value) {
    if (type.ForEach)
        return type.ForEach(
            value, [](void* element, void* each) { TranslateValue(*static_cast<const ValueType*>(element), each); },
            const_cast<ValueType*>(type.Element));
    if (type.Record) TranslateTexts(type.Record(), value);
}

void TranslateTexts(const RecordType& type, void* record) {
    for (const Member& member : type.Members()) {
        if (IsRead(type, member)) {
            auto& text = *static_cast<Core::Text*>(member.In(record));
            if (!text.IsNullOrEmpty()) text = TranslateFilled(text);
        } else if (member.Type->Kind >= ValueKind::Record && member.Type->Kind <= ValueKind::Map) {
            TranslateValue(*member.Type, member.In(record));
        }
    }
}

// ---- Sentences with gaps ----

// What fills the gaps "{0}", "{1}" … of the pattern, in their order, where the text has its form.
static std::optional<std::vector<std::string>> GapsOf(std::string_view pattern, std::string_view text) {
    std::vector<std::string> gaps;
    for (bool isFirst = true;; isFirst = false) {
        const size_t gap = pattern.find('{'), end = pattern.find('}', gap);
        const std::string_view words = pattern.substr(0, gap);
        const bool isLast = gap == std::string_view::npos;
        const size_t at = isFirst  ? (text.starts_with(words) ? 0 : std::string_view::npos)
                          : isLast ? (text.ends_with(words) ? text.size() - words.size() : std::string_view::npos)
                                   : text.find(words);
        if (at == std::string_view::npos) return std::nullopt;
        if (!isFirst) gaps.back() = text.substr(0, at);
        text.remove_prefix(at + words.size());
        if (isLast) return text.empty() ? std::optional(std::move(gaps)) : std::nullopt;
        if (end != gap + 2 || pattern[gap + 1] != static_cast<char>('0' + gaps.size())) return std::nullopt;
        gaps.emplace_back();
        pattern.remove_prefix(end + 1);
    }
}

std::string TranslateFilled(std::string_view text) {
    std::string translated = SharedModel::Translate(text);
    if (translated != text) return translated;
    for (const auto& [pattern, translation] : PackagedTexts::WithGaps()) {
        auto gaps = GapsOf(*pattern, text);
        if (!gaps) continue;
        for (size_t i = 0; i < gaps->size(); ++i) (*gaps)[i] = SharedModel::Translate((*gaps)[i]);
        gaps->resize(std::max<size_t>(gaps->size(), 3));
        return Core::FormatText(*translation, (*gaps)[0], (*gaps)[1], (*gaps)[2]);
    }
    return translated;
}

}  // namespace Orvane2
