// The files of the content folder, as a broken disk or a careless host hands them out.
#include <filesystem>

#include "Core/Files.h"
#include "Core/Log.h"
#include "Engine/Canvas/Canvas.h"
#include "Engine/Figures/SkeletonData.h"
#include "Engine/TestWorld.h"
#include "Fuzz.h"
#include "Orvane2/Texts/Translation.h"
#include "SharedModel/Apis/DesignMessages.h"
#include "SharedModel/GameLogic/StoredBattle.h"
#include "SharedModel/Models/Designs/MissionDesign.h"
#include "TenvoEngine/Theme.h"

using Fuzz::Input;

static void ReadTemplate(const std::string& text) {
    Engine::TestWorld world;
    const std::unique_ptr<Engine::Template> read = Engine::Template::Parse(text, "damaged");
    read->Instantiate(&Engine::Object::Create("Canvas").Add<Engine::Canvas>().Object());
    world.Steps(3);
    world.Clear();
}

static void ReadDesigns(const std::string& text) {
    SharedModel::ListAllDesignsByTypeResponse tables;
    Core::ReadJson(text, tables);
    for (const auto& [id, mission] : *tables.MissionDesigns) mission->StoryNodes();
}

static void ReadTexts(const std::string& text) { Orvane2::TranslationContainer::LoadFromText(text).Table(); }

static void ReadFigure(const std::string& text) { Engine::SkeletonData figure(text); }

static struct Kind {
    const char *Folder, *Ending;
    void (*Read)(const std::string& text);
    std::vector<std::string> Files = {};
} kinds[] = {{"content/templates", ".json", ReadTemplate},
             {"content/designs", ".json", ReadDesigns},
             {"content/texts", ".xml", ReadTexts},
             {"content/figures", ".json", ReadFigure}};

extern "C" int LLVMFuzzerInitialize(int*, char***) {
    Core::SetLogSink([](Core::LogLevel, std::string_view) {});
    TenvoEngine::Theme::Load();
    Engine::Canvas::SetScreen({1920, 1080});
    constexpr size_t largest = 100'000;  // others take too long
    for (Kind& kind : kinds) {
        for (const auto& entry : std::filesystem::recursive_directory_iterator(kind.Folder))
            if (entry.path().extension() == kind.Ending && entry.file_size() < largest)
                kind.Files.push_back(entry.path());
        std::ranges::sort(kind.Files);  // the disk has an order of its own
    }
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    Input input(data, size);
    const Kind& kind = kinds[input.ConsumeIntegralInRange<size_t>(0, std::size(kinds) - 1)];
    const std::string& file = kind.Files[input.ConsumeIntegralInRange<size_t>(0, kind.Files.size() - 1)];
    std::string damaged = Fuzz::Damaged(Core::ReadFile(file), input);
    // Each table of the designs has a file of its own, but travels with the others.
    if (kind.Read == ReadDesigns)
        damaged = "{\"" + std::filesystem::path(file).stem().string() + "\": " + damaged + "}";
    try {
        kind.Read(damaged);
    } catch (const std::exception&) {  // of the damage, or of a screen with parts that this program lacks
    }
    return 0;
}
