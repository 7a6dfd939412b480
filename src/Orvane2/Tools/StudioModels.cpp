/*
 * Walks the lists of room, item, craft, character and ship designs in that order and gathers one
 * StudioModel for each picture name that the set-up asks for. ListStudioModels hands the designs
 * to a ModelList, whose Add sorts out the unwanted ones and fills in the paths, and then moves the
 * gathered vector out. The models point to assets and characters without owning them.
 */
#include "Orvane2/Tools/StudioModels.h"

#include <algorithm>
#include <filesystem>

#include "Core/Strings.h"
#include "Orvane2/Session/DataController.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/CraftDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/ItemTypes.h"

namespace Orvane2 {

DESCRIBE(OVStudioAssetModel)
    MEMBERS(AssetName, AssetFullPath, AssetProjectPath)
END
DESCRIBE(OVStudioAssetValidate)
    MEMBERS(AssetName, asset, IsAssetPackAsset, LocalSpriteName, LocalRoomCollection, RemoteRoomCollection,
            RoomDesignAsset)
END
DESCRIBE(OVStudioFileModel, SharedModel::BaseModel)
    MEMBERS(DicTemplateVersions)
END

namespace {

class ModelList {
public:
    explicit ModelList(const OVStudioCaptureConfig& setup) : _setup(setup) {}

    void Add(const std::string& folder, int id, const Core::Text& name, const Asset* art,
             const SharedModel::CharacterDesign* person = nullptr) {
        // The slash keeps a path from matching half a folder name: "ItemDesigns" takes in
        // "ItemDesigns/Destroyed", but "Item" takes in nothing. An empty LoadPath lets no model
        // through.
        const auto isPartOf = [&](const Core::Text& path) {
            return folder == path || folder.starts_with(path.Value() + "/");
        };
        if (name.IsNullOrEmpty() || std::ranges::none_of(_setup.LoadPath, isPartOf) || IsLeftOut(name)) return;
        // Designs may share an asset, and the first one met keeps it, so the order of the loops
        // below decides which id AssetProjectPath names.
        if (std::ranges::find(Models, name, &StudioModel::AssetName) != Models.end()) return;
        StudioModel& model = Models.emplace_back();
        model.AssetName = name;
        // Names come from a server, which chooses no folder.
        const std::string file = Core::ReplaceAll(name, "/", "-") + _setup.NameSuffix.Value() + ".png";
        // A relative PNGLocation is resolved against the working directory of this moment. For the
        // name "A/B" the file starts with "A-B", while AssetName keeps its slash.
        model.AssetFullPath = (std::filesystem::absolute(_setup.PNGLocation.Value()) / file).string();
        model.AssetProjectPath = folder + "/" + std::to_string(id);
        model.Art = art, model.Person = person;
    }
    // A design without an asset is dropped here, before its name is read.
    void Add(const std::string& folder, int id, const Asset* art) {
        if (art) Add(folder, id, art->AssetDesignName, art);
    }

    std::vector<StudioModel> Models;

private:
    static bool IsLeftOut(const Core::Text& name) {
        const OVStudioConfig& studio = DataController::StudioConfig();
        return std::ranges::find(studio.excludeFileName, name) != studio.excludeFileName.end() ||
               std::ranges::any_of(studio.excludePostFix,
                                   [&](const Core::Text& end) { return name.Value().ends_with(end.Value()); });
    }
    // Only a reference, so the set-up must outlive the list.
    const OVStudioCaptureConfig& _setup;
};

}  // namespace

std::vector<StudioModel> ListStudioModels(const OVStudioCaptureConfig& setup) {
    ModelList list(setup);
    for (const auto* room : SharedModel::RoomDesign::AllDesignsList())
        list.Add("RoomDesigns", room->Id, room->AssetDesign());
    for (const auto* item : SharedModel::ItemDesign::AllDesignsList())
        list.Add("ItemDesigns/" + (item->IsDestroyed() ? "Destroyed" : std::string(Core::EnumName(item->ItemType))),
                 item->Id, Asset::FindById(item->ImageAssetId));
    for (const auto* craft : SharedModel::CraftDesign::AllDesignsList())
        list.Add("CraftDesigns", craft->Id, Asset::FindById(craft->AssetId));
    // Characters bring their own name and no asset: Art stays null and Person is set.
    for (const auto* person : SharedModel::CharacterDesign::AllDesignsList())
        list.Add("CharacterDesigns", person->Id, person->CharacterDesignName, nullptr, person);
    for (const auto* ship : SharedModel::ShipDesign::AllDesignsList())
        list.Add("ShipDesigns", ship->Id, ship->AssetDesign());
    // A member is not moved implicitly on return; without the move the whole vector would be
    // copied.
    return std::move(list.Models);
}

}  // namespace Orvane2
