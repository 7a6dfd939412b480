#pragma once
#include "Orvane2/Assets/AssetConfig.h"
#include "Orvane2/Assets/OVStudioConfig.h"

namespace SharedModel {
struct CharacterDesign;
}

namespace Orvane2 {

// A model that gets a picture.
struct OVStudioAssetModel {
    Core::Text AssetName;         // of the picture, without the suffix
    Core::Text AssetFullPath;     // the file that gets the picture
    Core::Text AssetProjectPath;  // the design that names the model: "RoomDesigns/503"
    std::string ToString() const { return AssetName.Value(); }
    RECORD
};

// What the game knows of a picture that was taken.
struct OVStudioAssetValidate {
    Core::Text AssetName;
    AssetLink asset;
    bool IsAssetPackAsset = false;  // it is downloaded
    Core::Text LocalSpriteName = "null", LocalRoomCollection = "null", RemoteRoomCollection = "null",
               RoomDesignAsset = "null";
    RECORD
};

// How the models looked when their pictures were taken last.
struct OVStudioFileModel : SharedModel::BaseModel {
    SharedModel::OrderedMap<std::string, Core::Text> DicTemplateVersions;
    RECORD
};

// Something that can stand in the studio: what an asset shows, or somebody of the crew.
struct StudioModel : OVStudioAssetModel {
    const Asset* Art = nullptr;
    const SharedModel::CharacterDesign* Person = nullptr;
};

// Those that a set-up names, each once.
std::vector<StudioModel> ListStudioModels(const OVStudioCaptureConfig& setup);

}  // namespace Orvane2
