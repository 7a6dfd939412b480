// What the game keeps on this machine, after a disk, another program or an older game has damaged it.
#include <unistd.h>

#include <filesystem>

#include "Core/Codec.h"
#include "Core/Files.h"
#include "Core/Log.h"
#include "Engine/Assets/AssetCatalog.h"
#include "Fuzz.h"
#include "SharedModel/Apis/DesignMessages.h"
#include "SharedModel/DesignManagers/DesignCache.h"
#include "TenvoEngine/Data/SaveManager.h"

using Fuzz::Input, Fuzz::Promise;
using TenvoEngine::SaveManager;

static const std::string folder = std::filesystem::temp_directory_path() / ("saves" + std::to_string(getpid()));
static std::string settings, designs, catalog;

// The game starts whatever became of its settings, and keeps what is set from then on.
static void OpenSettings(Input& input) {
    static bool isOdd = false;
    const std::string before = folder + (isOdd ? "/odd" : "/even"), now = folder + (isOdd ? "/even" : "/odd");
    isOdd = !isOdd;
    Core::WriteFile(now + "/settings.db", Fuzz::Damaged(settings, input));
    SaveManager::Open(now);
    std::filesystem::remove_all(before);
    SaveManager::GetInt("Volume"), SaveManager::GetString("Name");
    SaveManager::SetString("Language", "de");
    Promise(SaveManager::GetString("Language") == "de", "A setting is not kept");
}

// They count only whole.
static void ReadDesigns(Input& input) {
    Core::WriteFile(folder + "/designs", Core::Base64Encode(Fuzz::Damaged(designs, input)));
    SharedModel::DesignCache::ReadDesignsOnDisk(folder + "/designs");
}

static void ReadCatalog(Input& input) {
    Fuzz::Reads([&] {
        const auto read = Engine::AssetCatalog::FromJson(Fuzz::Damaged(catalog, input));
        for (const Engine::AssetFile& file : read.Files())
            Promise(read.Find(file.Kind(), file.Key()), "A file is lost");
    });
}

extern "C" int LLVMFuzzerInitialize(int*, char***) {
    Core::SetLogSink([](Core::LogLevel, std::string_view) {});
    SaveManager::Open(folder);
    SaveManager::SetInt("Volume", 3);
    for (int i = 0; i < 50; ++i) SaveManager::SetString("Name" + std::to_string(i), std::string(i * 10, 'x'));
    SaveManager::Settings().CopyTo(folder + "/settings");
    settings = Core::ReadFile(folder + "/settings");
    catalog = Engine::AssetCatalog({{"art/icons/crate.svg", 12, "ab", "0 0 8 8"}, {"sounds/bell.ogg", 7}}).ToJson();
    SharedModel::ListAllDesignsByTypeResponse answer;
    Core::ReadJson(R"({"Races": {"1": {"RaceId": 1, "RaceName": "Otter"}}})", answer);
    SharedModel::DesignCache::Update(answer, folder + "/designs");
    designs = Core::Base64Decode(Core::ReadFile(folder + "/designs"));
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    Input input(data, size);
    switch (input.ConsumeIntegralInRange(0, 2)) {
        case 0: OpenSettings(input); break;
        case 1: ReadDesigns(input); break;
        default: ReadCatalog(input);
    }
    return 0;
}
