#include "Core/Files.h"
#include "Core/Strings.h"
#include "Engine/Text/InterfaceText.h"
#include "Orvane2/Api/AllianceOperations.h"
#include "Orvane2/Home/MenuTest.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Story/GuidePanelController.h"
#include "Orvane2/Story/MissionManager.h"
#include "Orvane2/Texts/LocalizationManager.h"
#include "Orvane2/Texts/Translation.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/MissionDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/ShipLayout/RoomLayout.h"
#include "SharedModel/Models/User/ORVUser.h"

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

// The words that may stand on a screen in a language other than English: those of its texts, and those of names.
class Vocabulary {
public:
    explicit Vocabulary(const std::string& language) {
        const auto file = TranslationContainer::LoadFromText(Core::ReadFile("content/texts/" + language + ".xml"));
        for (const auto& [english, text] : file.Table()) _words.merge(WordsIn(text));
        for (const char* const file : {"neighbours.json", "opponents.json", "accounts/captain.json"})
            for (const std::string& word : WordsIn(Core::ReadFile(std::string("content/") + file)))
                if (std::isupper(static_cast<unsigned char>(word[0]))) _words.insert(word);
        for (const auto* const hull : SharedModel::ShipDesign::AllDesignsList())
            _words.merge(WordsIn(hull->ShipDesignName.Value()));
        Engine::InterfaceText = [](const Core::Text& english) {
            _ofTemplates.insert(english.Value());
            return Core::Text(SharedModel::Translate(english));
        };
    }
    // What is written there in other words.
    std::string EnglishOn(const Engine::Object& screen) const {
        std::string english;
        for (const auto& label : screen.GetAllInChildren<Engine::Label>()) {
            const std::string& written = label->Text().Value();
            const std::string text = _ofTemplates.contains(written) ? SharedModel::Translate(written) : written;
            if (!std::ranges::includes(_words, WordsIn(text))) english += label->Object().Path() + ": " + text + "\n";
        }
        return english;
    }

private:
    // Of Latin letters, without tags, signs like "Lv" and Roman numbers.
    static std::set<std::string> WordsIn(std::string_view text) {
        constexpr size_t Least = 3;
        std::set<std::string> words;
        std::string word;
        bool isTag = false;
        for (const char letter : std::string(text) + '\n') {
            if (!isTag && std::isalpha(static_cast<unsigned char>(letter))) {
                word += letter;
                continue;
            }
            if (word.size() >= Least && word.find_first_not_of("IVX") != std::string::npos) words.insert(word);
            word.clear();
            isTag = letter == '<' || (isTag && letter != '>');
        }
        return words;
    }

    std::set<std::string> _words;
    inline static std::set<std::string> _ofTemplates;  // which labels translate themselves
};

struct MenusTest : MenuTest {
    explicit MenusTest(const std::string& language = "en") {
        LocalizationManager::BeginIn(language);
        ComeHome("captain");
    }
    ~MenusTest() override { LocalizationManager::BeginIn("en"); }
    // Somebody for whom a new level has a price.
    int Pupil() {
        int needed;
        return (*std::ranges::find_if(*Record().Characters,
                                      [&](const auto& member) { return member->GetCanLevelUp(needed); }))
            ->Id;
    }
    int Rack() { return Room(SharedModel::Translate("Harpoon Rack")).RoomId; }
    // The most used ones first.
    const std::vector<std::pair<std::string, std::function<void()>>> menus{
        {"rooms", [this] { Tap("BuildButton"); }},
        {"room", [this] { OpenRoomProfileMenu(Rack()); }},
        {"crew", [this] { OpenCharacterProfileMenuPanel(Pupil()); }},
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
    canvas->Tag = "Desktop";  // on the smallest phones, only words that somebody reads have to fit
    const std::tuple<const char*, int, int> screens[] = {{"long-", 1280, 720}, {"long-phone-", 844, 390}};
    for (const auto& [screen, width, height] : screens)
        for (const auto& [name, open] : std::span(menus).first(6)) {
            open();
            Look(screen + name, width, height);
            CloseAll();
        }
}

TEST_F(MenusTest, EscapeClosesEveryMenu) {
    const auto shown = [] {
        return TenvoEngine::MenuPanelController::GetVisibleMenuPanel() || TenvoEngine::AlertController::IsAlertShown();
    };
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

static std::vector<std::string> TranslatedLanguages() {
    std::vector<std::string> languages = PackagedTexts::Languages();
    std::erase(languages, "en");
    return languages;
}

struct LanguagesTest : MenusTest, testing::WithParamInterface<std::string> {
    LanguagesTest() : MenusTest(GetParam()) {}
    void Read(const std::string& picture) {
        Look(GetParam() + "-" + picture);
        Look(GetParam() + "-phone-" + picture, 844, 390);
        EXPECT_EQ(vocabulary.EnglishOn(Panels()), "") << picture;
    }
    const Vocabulary vocabulary{GetParam()};
};

TEST_P(LanguagesTest, NothingIsEnglishAndNothingIsCut) {
    for (const auto& [name, open] : menus) {
        open();
        Read(name);
        CloseAll();
    }
    OpenPlayerProfile(Player().Id);
    Read("profile");
    CloseAll();
    for (const auto tab : {SocialTabEnum::Mail, SocialTabEnum::Market}) {
        OpenSpecificSocialPanel(tab);
        Read(Core::EnumName(tab));
        CloseAll();
    }

    // What the lamplighter says up to the first battle.
    for (const int errand : {2001, 2002, 2003}) {
        const auto& design = *SharedModel::MissionDesign::FindById(errand);
        Others().Guide->StartGuide(design);
        world.Steps(10, 0.05);
        auto* const guide = world.FindFirst<GuidePanelController>();
        ASSERT_TRUE(guide);
        for (const auto& step : StoryOf(design)) {
            guide->StartGuide(*step, true);
            world.Steps(2, 0.05);
            EXPECT_EQ(vocabulary.EnglishOn(guide->Object()), "");
        }
    }
    SavePicture(GetParam() + "-guide", 1280, 720);
    Others().Guide->EndGuide();
    world.Steps(20, 0.05);

    constexpr int NoFleet = 12345;
    EXPECT_FALSE(Wait(JoinAlliance(NoFleet)).IsSuccess);
    Alert();
    Engine::Object& alerts = world.FindFirst<TenvoEngine::AlertCanvas>()->Object();
    EXPECT_EQ(vocabulary.EnglishOn(*alerts.Find("DescriptionAlertElement")), "");
    TenvoEngine::AlertController::HideAllAlerts();
    world.Steps(10, 0.1);

    Tap("MissionsButton");
    world.Steps(20, 0.05);
    Tap("Here/Content/Card/Title");
    world.Steps(10, 0.05);
    Tap("Here/Content/Card/Foot/Start");
    ASSERT_TRUE(Becomes([&] { return Panels().Find("StoryPanel") != nullptr; }));
    Read("story");
}

INSTANTIATE_TEST_SUITE_P(All, LanguagesTest, testing::ValuesIn(TranslatedLanguages()),
                         [](const auto& language) { return language.param; });

}  // namespace
}  // namespace Orvane2
