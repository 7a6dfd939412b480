/*
 * Collects, finds and checks assets. The preload list joins the user's asset ids with those of the
 * asset service and turns them into designs; the lookup by name keeps an index of its own; the
 * validation reads a design's members through its record description and compares the ids found
 * with a preload set.
 */
#include "SharedModel/DesignManagers/AssetManager.h"

#include "Core/Format.h"
#include "Core/Log.h"
#include "Core/Strings.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/Asset.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {

std::vector<const Asset*> AssetManager::GetPreloadAssets() {
    const std::shared_ptr<ORVUser> user = Services().Client->User();
    if (!user) throw Core::ArgumentError("user");
    AssetIdSet assetIds;
    for (int assetId : user->GetPreloadAssetIdSet()) assetIds.Add(assetId);
    assetIds.Add(Services().Assets->GetPreloadAssetIdSet());
    std::vector<const Asset*> assets;
    // Ids without an asset design are passed over, so the list can be shorter than the set and
    // holds no null.
    for (int assetId : assetIds)
        if (const Asset* asset = Asset::FindById(assetId)) assets.push_back(asset);
    return assets;
}

const Asset* AssetManager::GetAssetByAssetDesignName(std::string_view assetDesignName) {
    static std::unordered_map<std::string_view, const Asset*> byName;
    static int generation = -1;
    // The start value -1 forces the first build, as generations count from 0. Afterwards an
    // installation of any design type, not just of assets, leads to a new build at the next call.
    if (generation != DesignTables::Generation()) {
        generation = DesignTables::Generation();
        byName.clear();
        // Where two assets share a name, emplace keeps the one that comes first in the table.
        for (const Asset* asset : Asset::AllDesignsList()) byName.emplace(asset->AssetDesignName, asset);
    }
    const auto found = byName.find(assetDesignName);
    return found == byName.end() ? nullptr : found->second;
}

bool AssetManager::ValidatePreloadAssets(const Core::RecordType& type, const void* design,
                                         const AssetIdSet& preloadAssets) {
    if (!Services().Client->EnableShowDebugInfo()) return true;
    bool isValid = true;
    OrderedMap<int, std::string_view> named;  // each id with the first member that names it
    for (const Core::Member& member : type.Members()) {
        if (member.Has(Core::NoJson) || !Core::Contains(member.Name, "AssetId")) continue;
        const void* value = member.In(design);
        // For types that have a Get, the value is reached through it; a null result counts as no
        // asset named.
        if (member.Type->Get) value = member.Type->Get(value);
        if (!value || member.Type->Kind != Core::ValueKind::Int32) continue;
        const int assetId = *static_cast<const int*>(value);
        if (!Asset::FindById(assetId)) {
            Core::LogError(
                Core::FormatText("{0} design failed preload assets validation: {1} ({2} not found in Asset.AllDesigns)",
                                 type.Name(), member.Name, assetId));
            isValid = false;
        }
        // An id without an asset has already failed the check, but it still takes part in the
        // comparison below.
        named.TryAdd(assetId, member.Name);
    }

    std::string missing;
    for (const auto& [assetId, member] : named)
        if (!preloadAssets.Contains(assetId)) missing += Core::FormatText("{0}: {1}\n", member, assetId);
    std::vector<std::string> extra;
    for (int assetId : preloadAssets)
        if (!named.Contains(assetId)) extra.push_back(std::to_string(assetId));
    // If members name 5 and 7 and the set holds 7 and 9, then 5 is missing and 9 is extra. Even
    // with equal sets the result is false when an id was unknown.
    if (missing.empty() && extra.empty()) return isValid;

    std::string warning = std::string(type.Name()) +
                          " design failed preload assets validation, Please add these asset to preload list: \n";
    if (!missing.empty()) warning += "The following elements are missing:\n" + missing;
    if (!extra.empty()) warning += "The following elements are extra: " + Core::Join(extra, ",") + "\n";
    Core::LogWarning(warning);
    return false;
}

}  // namespace SharedModel
