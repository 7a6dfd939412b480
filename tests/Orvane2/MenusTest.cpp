#include "Core/Files.h"
#include "Core/Strings.h"
#include "Orvane2/Home/MenuTest.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Texts/LocalizationManager.h"
#include "SharedModel/Models/ShipLayout/RoomLayout.h"

namespace Orvane2 {
namespace {

// The screens in a language whose words are half as long again.
class LongWords : public Engine::Component {
public:
    void LateUpdate() override {
        for (const auto& label : Object().GetAllInChildren<Engine::Label>()) {
            std::string& written = _written[label.TryGet()];
            if (label->Text().Value() == written || label->Object().GetInParents<Engine::TextField>()) continue;
            written = Longer(label->Text().Value());
            label->SetText(written);
        }
    }
    COMPONENT

private:
    static std::string Longer(std::string_view text) {
        std::string longer, word;
        bool isTag = false;
        for (const char letter : std::string(text) + '\n') {
            if (!isTag && std::isalpha(static_cast<unsigned char>(letter))) {
                word += letter;
            } else {
                for (size_t i = 0, more = word.size() / 2; i < more; ++i)
                    word += static_cast<char>(std::tolower(word[i]));
                longer += std::exchange(word, "");
                isTag = letter == '<' || (isTag && letter != '>');
            }
            if (word.empty()) longer += letter;
        }
        longer.pop_back();
        return longer;
    }
    std::map<const Engine::Label*, std::string> _written;
};
DESCRIBE_COMPONENT(LongWords, Engine::Component)
END

// Notes what has no translation. What the designs say stays English.
struct TextsThatListen : SharedModel::Texts {
    TextsThatListen() {
        for (const auto& file : std::filesystem::directory_iterator("content/designs"))
            designs += Core::ReadFile(file.path());
    }
    std::string Translate(std::string_view text) override {
        const bool hasWords = std::ranges::count_if(text, [](unsigned char letter) { return std::isalpha(letter); }) > 1;
        if (hasWords && !PackagedTexts::Find(text) && !Core::Contains(designs, "\"" + std::string(text) + "\""))
            missing.insert(std::string(text));
        return texts->Translate(text);
    }
    std::string Colour(std::string_view text, int preset) override { return texts->Colour(text, preset); }

    const std::shared_ptr<SharedModel::Texts> texts = SharedModel::Services().Texts;
    std::string designs;
    std::set<std::string> missing;
};

struct MenusTest : MenuTest {
    MenusTest() { ComeHome("captain"); }
    int Rack() { return Room("Harpoon Rack").RoomId; }
    // The most used ones first.
    const std::vector<std::pair<std::string, std::function<void()>>> menus{
        {"rooms", [this] { Tap("BuildButton"); }},
        {"room", [this] { OpenRoomProfileMenu(Rack()); }},
        {"crew", [this] { OpenCharacterProfileMenuPanel(Record().GetCharacterLayouts()[0]->Id); }},
        {"armory", [this] { OpenArmoryMenuPanel(Rack()); }},
        {"research", OpenResearchMenuPanel},
        {"workbench", [this] { Tap("WorkbenchButton"); }},
        {"orders", [this] { OpenRoomAiMenuPanel(Rack()); }},
        {"bank", OpenBankMenuPanel},
        {"shops", [this] { Tap("ShopButton"); }},
        {"missions", [this] { Tap("MissionsButton"); }},
        {"layouts", [this] { Tap("LayoutsButton"); }},
        {"settings", [this] { Tap("SettingsButton"); }}};
};

TEST_F(MenusTest, TextsFitAlsoWhereWordsAreLong) {
    canvas->Add<LongWords>();
    const std::tuple<const char*, int, int> screens[] = {{"long-", 1280, 720}, {"long-phone-", 844, 390}};
    for (const auto& [screen, width, height] : screens)
        for (const auto& [name, open] : std::span(menus).first(6)) {
            open();
            Look(screen + name, width, height);
            CloseAll();
        }
}

TEST_F(MenusTest, EveryLanguageHasItsTextsAndTheyFit) {
    const auto texts = std::make_shared<TextsThatListen>();
    SharedModel::Services().Texts = texts;
    for (const std::string& language : PackagedTexts::Languages()) {
        if (language == "en") continue;
        LocalizationManager::BeginIn(language);
        for (const auto& [name, open] : menus) {
            open();
            Look(language + "-" + name);
            Look(language + "-phone-" + name, 844, 390);
            CloseAll();
        }
        EXPECT_EQ(Core::Join(std::exchange(texts->missing, {}), "\n"), "") << language;
    }
    LocalizationManager::BeginIn("en");
}

TEST_F(MenusTest, EscapeClosesEveryMenu) {
    const auto shown = [] { return TenvoEngine::MenuPanelController::GetVisibleMenuPanel(); };
    for (const auto& [name, open] : menus) {
        open();
        world.Steps(15, 0.05);
        EXPECT_TRUE(shown()) << name;
        Escape();
        EXPECT_FALSE(shown()) << name;
    }
    Tap("SettingsButton");
    world.Steps(15, 0.05);
    Tap({60, 1000});
    world.Steps(15, 0.05);
    EXPECT_FALSE(shown()) << "a touch outside";
}

}  // namespace
}  // namespace Orvane2
