#include "SharedModel/DesignManagers/DesignCache.h"

#include "Core/Codec.h"
#include "Core/Files.h"
#include "Core/Log.h"
#include "Core/Strings.h"
#include "SharedModel/Apis/DesignMessages.h"
#include "SharedModel/DesignBaseModel.h"
#include "SharedModel/DesignManagers/DesignInstallation.h"
#include "SharedModel/Models/OVDesignSummary.h"

namespace SharedModel {

// What was installed last. Whoever starts anew has it already; tables stay in the memory, and would do so every time.
static struct {
    size_t File = 0;  // the hash of its text
    int Generation = -1;
    std::shared_ptr<OVDesignSummary> Versions;
} inForce;

static void PutInForce(const std::string& file, std::shared_ptr<OVDesignSummary> versions) {
    inForce = {std::hash<std::string>()(file), DesignTables::Generation(), std::move(versions)};
}

static bool IsInForce(const std::string& file) {
    return inForce.Generation == DesignTables::Generation() && inForce.File == std::hash<std::string>()(file);
}

// Of the program: what another one has written may lack members that this one reads.
static std::string FormOfRecords(int texts) {
    static const int form = [] {
        std::string keys;
        for (const Core::RecordType* const type : Core::RecordType::All())
            for (const Core::Member& member : type->Members()) keys += member.Quoted;
        return Core::StableHash(keys);
    }();
    return std::to_string(form) + "/" + std::to_string(texts);
}
static std::string FormPath(const std::string& path) { return path + ".form"; }

std::string DesignCache::DesignDirectory(std::string_view dataPath, std::string_view apiUrl) {
    return std::string(dataPath) + "/" + Core::Base64Encode(apiUrl) + "/";
}

std::shared_ptr<OVDesignSummary> DesignCache::ReadDesignsOnDisk(const std::string& path, int texts) {
    const std::optional<std::string> file = Core::TryReadFile(path);
    if (!file || Core::TryReadFile(FormPath(path)) != FormOfRecords(texts)) return nullptr;
    if (IsInForce(*file)) return inForce.Versions;
    std::shared_ptr<ListAllDesignsByTypeResponse> response;
    try {
        response = Core::FromJson<ListAllDesignsByTypeResponse>(Core::Base64Decode(*file));
    } catch (const Core::FormatError&) {  // the next answer of the server replaces the file
    }
    if (!response) return nullptr;
    PopulateDesigns(*response);
    PutInForce(*file, response->DesignSummary);
    return response->DesignSummary;
}

void DesignCache::Update(ListAllDesignsByTypeResponse& response, const std::string& path, int texts) {
    PopulateDesigns(response);
    if (response.DesignSummary)
        Core::Log(Core::LogLevel::Info, "Updated Version Summary: \n" + response.DesignSummary->ToString());
    MergeWithCurrentDesigns(response);
    const std::string file = Core::Base64Encode(Core::ToJson(response, Core::JsonWriter::WithNulls));
    PutInForce(file, response.DesignSummary);
    try {
        Core::WriteFile(path, file);
        Core::WriteFile(FormPath(path), FormOfRecords(texts));
    } catch (const std::exception& error) {  // the game goes on without a cache
        Core::LogWarning("The designs were not cached: " + std::string(error.what()));
    }
}

}  // namespace SharedModel
