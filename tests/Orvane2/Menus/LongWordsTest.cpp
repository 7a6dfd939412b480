#include "Orvane2/Home/MenuTest.h"
#include "Orvane2/Home/Openers.h"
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

TEST_F(MenuTest, TextsFitAlsoWhereWordsAreLong) {
    ComeHome("captain");
    const int rack = Room("Harpoon Rack").RoomId, member = Record().GetCharacterLayouts()[0]->Id;
    canvas->Add<LongWords>();
    const std::pair<const char*, std::function<void()>> panels[] = {
        {"rooms", Home::OpenRoomShop},
        {"room", [&] { Home::OpenRoomProfileMenu(rack); }},
        {"crew", [&] { Home::OpenCharacterProfileMenuPanel(member); }},
        {"armory", [&] { Home::OpenArmoryMenuPanel(rack); }},
        {"research", Home::OpenResearchMenuPanel},
    };
    const std::tuple<const char*, int, int> screens[] = {{"long-", 1280, 720}, {"long-phone-", 844, 390}};
    for (const auto& [screen, width, height] : screens)
        for (const auto& [name, open] : panels) {
            open();
            Look(std::string(screen) + name, width, height);
            CloseAll();
        }
}

}  // namespace
}  // namespace Orvane2
