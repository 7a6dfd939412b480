#include "Orvane2/Crew/ProfilePanel.h"

#include <gtest/gtest.h>

#include "Orvane2/Characters/CharacterAtlasController.h"
#include "Orvane2/Crew/CharacterStatsPanel.h"
#include "Orvane2/Crew/ProfileStats.h"
#include "Orvane2/Deeds/CrewActions.h"
#include "Orvane2/Home/HomeTest.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Texts/LocalizationManager.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/DrawDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/UiBlockDesign.h"
#include "TenvoEngine/Alerts/Alert.h"
#include "TenvoEngine/Panels/MenuPanelController.h"

namespace Orvane2 {
namespace {

using SharedModel::Character;

struct ProfilePanelTest : HomeTest {
    ~ProfilePanelTest() override { LocalizationManager::BeginIn("en"); }
    Character& Member(std::string_view name) {
        for (const auto& member : SharedModel::Each(Record().Characters))
            if (member->CharacterName == name) return *member;
        throw std::runtime_error("There is nobody called " + std::string(name));
    }
    MainCharacterProfile* Panel() {
        return TenvoEngine::MenuPanelController::GetOpenMenuPanelOfType<MainCharacterProfile>();
    }
    void Open(const Character& member) {
        world.Steps(15, 0.1);  // a question of the game to its player comes about now
        TenvoEngine::AlertController::HideAllAlerts();
        OpenCharacterProfileMenuPanel(member.Id);
        world.Steps(20, 0.05);
        if (!Panel()) throw std::runtime_error("The profile did not open.");
    }
    std::string TextOf(std::string_view name) {
        return Panel()->Object().Find(name)->Get<Engine::Label>()->Text().Value();
    }
    Engine::Vector2 Slot(SharedModel::ItemSubType type) {
        for (const auto& cell : Panel()->Object().GetAllInChildren<EquipmentCell>())
            if (cell->CellItemType() == type) return ScreenBounds(cell->Object()).Center();
        throw std::runtime_error("There is no such slot.");
    }
    void Phone(const std::string& name) {
        Engine::Canvas& screen = *MainSceneController::Instance()->canvas;
        screen.ReferenceHeight = 390;
        SavePicture(name, 844, 390);
        EXPECT_EQ(FaultsOf(Panel()->Object()), "") << name;
        screen.ReferenceHeight = 1080;
        Engine::Canvas::SetScreen({1920, 1080});
        world.Steps(2);
    }
};

TEST_F(ProfilePanelTest, AStatTellsWhereItsPointsComeFrom) {
    ComeHome("captain");
    Member("Wall Breaker").AbilityImprovement = 12;
    Open(Member("Wall Breaker"));
    EXPECT_TRUE(TextOf("Ability/Points").ends_with(" <color=Glass>+12%</color>")) << "of the talent";
    SavePicture("menu-profile-tablet", 1024, 768);
    SavePicture("menu-profile-wide", 1680, 720);
    SavePicture("menu-profile", 1920, 1080);
    Phone("menu-profile-phone");
    const auto labels = Panel()->Object().GetAllInChildren<CharacterStatusGraphLabel>();
    const Engine::Vector2 strength = ScreenBounds(labels.front()->Object()).Center();
    Tap(strength);
    world.Steps(5, 0.05);
    ASSERT_TRUE(Panel()->Object().Find("StatDetailsPopUp"));
    EXPECT_EQ(TextOf("StatDetailsPopUp/Plate/Head/Title"), "Strength");
    SavePicture("menu-profile-stat", 1920, 1080);
    Tap(strength);
    world.Steps(5, 0.05);
    EXPECT_FALSE(Panel()->Object().Find("StatDetailsPopUp"));
    Tap(strength);
    Panel()->DisplayCharacterInventory(SharedModel::ItemSubType::EquipmentHead);
    EXPECT_FALSE(Panel()->Object().Find("StatDetailsPopUp")) << "it belongs to what stood there";
    Panel()->DisplayCharacterStatsView();

    Tap("AsRows");
    world.Steps(20, 0.05);  // they appear anew
    SavePicture("menu-profile-rows", 1920, 1080);
    Panel()->CloseMenu();
    world.Steps(20, 0.05);
    Open(Member("Aunt Ember"));
    EXPECT_TRUE(Panel()->Object().Find("StatsTask/Stats/Lists")->IsActive()) << "the player chose rows";
    Tap("AsRoses");
}

TEST_F(ProfilePanelTest, NumbersStandAtTheirRoseInArabic) {
    LocalizationManager::BeginIn("ar");
    ComeHome("captain");
    Open(*Record().Characters->front());
    for (const auto& label : Panel()->Object().GetAllInChildren<CharacterStatusGraphLabel>()) {
        const Engine::Rectangle box = ScreenBounds(label->Object()), number = ScreenBounds(label->labelValue->Object());
        const float side = label->Object().Placement().Pivot.x;
        if (side == 0) EXPECT_NEAR(number.X, box.X, 1);
        if (side == 1) EXPECT_NEAR(number.Max().x, box.Max().x, 1);
    }
}

TEST_F(ProfilePanelTest, WhatIsPutOnIsWornAlsoAfterARestart) {
    ComeHome("captain");
    Character& member = Member("Wall Breaker");
    const int id = member.Id;
    Open(member);
    const auto worn = [&] { return Record().GetCharacter(id)->ListItems(Record()).size(); };
    const double strength = member.GetCharacterStatusPoint(SharedModel::StatsEnhancementType::Damage);
    Tap(Slot(SharedModel::ItemSubType::EquipmentHead));
    world.Steps(20, 0.05);
    EXPECT_EQ(TextOf("EquipmentTask/Top/Title"), "Headwear");
    EXPECT_FALSE(Panel()->Object().Find("Equip")->IsActive()) << "nothing is chosen yet";
    Tap(ScreenBounds(Panel()->Object().GetInChildren<ProfileInventoryCell>()->Object()).Center());
    SavePicture("menu-profile-equipment", 1920, 1080);
    Phone("menu-profile-equipment-phone");
    Tap("Equip");
    EXPECT_EQ(worn(), 2) << "at once";
    EXPECT_EQ(TextOf("Equip/Text"), "Take off");
    ASSERT_TRUE(Becomes([&] { return Panel()->Object().Find("Equip")->Get<Engine::Button>()->IsInteractable(); }));
    world.Steps(2);
    const auto hat = member.CharacterLookJson->HeaddressCharacterTraitDesignId;
    EXPECT_TRUE(hat);
    const CharacterEntityBase& onTheShip = *Ship().GetCharacterEntity(id);
    EXPECT_EQ(onTheShip.CharacterAtlasController()->CharacterLook().HeaddressCharacterTraitDesignId, hat);
    EXPECT_EQ(member.GetCharacterStatusPoint(SharedModel::StatsEnhancementType::Damage), strength);
    Restart();
    EXPECT_EQ(worn(), 2);
}

TEST_F(ProfilePanelTest, BorrowedCrewKeepWhatTheyWear) {
    ComeHome("captain");
    Character& member = Member("Wall Breaker");
    member.OwnerShipId = 999'999;
    Open(member);
    SavePicture("menu-profile-borrowed", 1920, 1080);
    EXPECT_EQ(TextOf("Blocked"), "On loan from your fleet.");
    Tap(Slot(SharedModel::ItemSubType::EquipmentHead));
    world.Steps(5, 0.05);
    EXPECT_TRUE(Panel()->Object().Find("StatsTask")->IsActive());
    EXPECT_TRUE(world.FindFirst<TenvoEngine::SimpleAlert>()) << "they say why";
}

TEST_F(ProfilePanelTest, WhatTheServerRefusesComesOffAgain) {
    ComeHome("captain");
    Character& member = Member("Wall Breaker");
    const std::string look = member.CharacterLookJson->ToJson();
    const size_t worn = member.ListItems(Record()).size();
    const auto dream = std::make_shared<SharedModel::Item>();  // which only this client has
    dream->Id = 999'999, dream->Quantity = 1, dream->ItemDesignId = 1051;
    Record().Items->push_back(dream);
    Deeds::EquipItem(member.Id, dream->Id);
    EXPECT_EQ(member.ListItems(Record()).size(), worn + 1);
    EXPECT_NE(member.CharacterLookJson->ToJson(), look);
    EXPECT_TRUE(Becomes([&] { return member.ListItems(Record()).size() == worn; }));
    EXPECT_EQ(member.CharacterLookJson->ToJson(), look);
}

TEST_F(ProfilePanelTest, ALevelIsPaidAndBringsWhatWasChosen) {
    ComeHome("captain");
    Character* ready = nullptr;
    int needed;
    for (const auto& member : SharedModel::Each(Record().Characters))
        if (!ready && member->GetCanLevelUp(needed)) ready = member.get();
    ASSERT_TRUE(ready);
    Open(*ready);
    SavePicture("menu-profile-ready", 1920, 1080);
    SavePicture("menu-profile-upright", 700, 1000);
    EXPECT_EQ(FaultsOf(*Panel()->Object().Find("Window")), "");
    Phone("menu-profile-ready-phone");
    const int gas = Record().TotalGas(), level = ready->Level, cost = ready->CalculateUpgradeGasCost(Record());
    Tap("LevelUp");
    world.Steps(5, 0.05);
    EXPECT_EQ(Record().TotalGas(), gas - cost) << "set aside";
    Tap("Back");
    EXPECT_EQ(Record().TotalGas(), gas) << "and given back";

    Tap("LevelUp");
    world.Steps(5, 0.05);
    EXPECT_FALSE(Panel()->Object().Find("Confirm")->Get<Engine::Button>()->IsInteractable());
    Tap("Choice");
    world.Steps(5, 0.05);
    SavePicture("menu-profile-level", 1280, 720);
    Engine::Object& choices = Panel()->levelUpScreen->statSelectionCellController->Object();
    EXPECT_GT(ScreenBounds(choices).Height, 3 * ScreenBounds(*choices.Find("Choice")).Height) << "three can be seen";
    Phone("menu-profile-level-phone");
    Tap("Confirm");
    Tap(ScreenBounds(*Panel()->levelUpScreen->statSelectionCellController->allCells.at(1)).Center());
    const bool canAskAgain = Panel()->levelUpScreen->confirmButton->IsInteractable();
    EXPECT_TRUE(!canAskAgain || ready->Level > level) << "the server is still asked";
    ASSERT_TRUE(Becomes([&] { return ready->Level == level + 1; }));
    world.Steps(5, 0.05);
    EXPECT_EQ(Record().TotalGas(), gas - cost);
    EXPECT_TRUE(Panel()->Object().Find("StatsTask")->IsActive());
}

TEST_F(ProfilePanelTest, ALevelThatIsOnItsWayIsPaidOnce) {
    struct Listener : Guide {
        void PlayerActionIn(std::initializer_list<Action> actions) override {
            HasHeard |= *actions.begin() == Action::LevelUpConfirm;
        }
        bool HasHeard = false;
    };
    ComeHome("captain");
    int needed;
    Character& ready =
        **std::ranges::find_if(*Record().Characters, [&](const auto& member) { return member->GetCanLevelUp(needed); });
    const int gas = Record().TotalGas(), level = ready.Level, cost = ready.CalculateUpgradeGasCost(Record());
    Open(ready);
    Tap("LevelUp"), Tap("Choice");
    ProfileLevelUpScreen& page = *Panel()->levelUpScreen;
    const auto listener = std::make_shared<Listener>();
    const auto guide = std::exchange(Others().Guide, listener);
    page.OnConfirmPress();
    Panel()->OnBack(), Panel()->OnLevelUpPress();
    EXPECT_TRUE(page.Object().IsActive());
    EXPECT_TRUE(Becomes([&] { return !page.Object().IsActive(); })) << "it has come";
    EXPECT_TRUE(Becomes([&] { return listener->HasHeard; })) << "also the guide's lesson is learnt";
    Others().Guide = guide;
    EXPECT_EQ(ready.Level, level + 1);
    EXPECT_EQ(Record().TotalGas(), gas - cost);

    ready.Xp = 1'000'000;  // as the server knows better
    Panel()->OnLevelUpPress();
    world.Steps(5, 0.05);
    Tap("Choice");
    page.OnConfirmPress();
    Panel()->OnBack(), Panel()->OnLevelUpPress();
    page.statSelectionCellController->allCells.front()->Get<StatSelectionCell>()->CellClicked();
    EXPECT_FALSE(page.confirmButton->IsInteractable());
    EXPECT_TRUE(Becomes([&] { return page.confirmButton->IsInteractable(); })) << "after the refusal";
}

TEST_F(ProfilePanelTest, SomebodyNewIsWelcomed) {
    ComeHome("captain");
    world.Steps(15, 0.1);
    TenvoEngine::AlertController::HideAllAlerts();
    const SharedModel::DrawDesign& draw = *SharedModel::DrawDesign::AllDesignsList().front();
    int welcomed = 0;
    for (const bool isKnownAlready : {false, true}) {
        MainSceneUIController::Instance()->OpenMenuPanel<CharacterStatsPanel>([&](CharacterStatsPanel& panel) {
            panel.AssignCharacter(Record().Characters->front(), draw, isKnownAlready);
            panel.Accept = [&] { ++welcomed, panel.CloseMenu(); };
        });
        world.Steps(20, 0.05);
        const auto& text =
            canvas->Find("CharacterDrawStatsMenuPanel/Plate/Footer/Accept/Text")->Get<Engine::Label>()->Text();
        EXPECT_EQ(text, isKnownAlready ? "Good to know" : "Welcome Aboard");
        if (!isKnownAlready) {
            auto& panel = *canvas->GetInChildren<CharacterStatsPanel>();
            panel.drawAgainCostController->UpdateUI(SharedModel::ParseObject().AddGas(24'300));
            panel.noBed->SetActive(true);
            panel.characterDescription->SetText(SharedModel::CharacterDesign::FindById(1)->CharacterDesignDescription);
            for (const bool isPhone : {true, false}) {
                for (int i = 0; i < 2; ++i) {  // a new window has its own density
                    SavePicture(isPhone ? "menu-new-crew-phone" : "menu-new-crew-low", isPhone ? 667 : 844,
                                isPhone ? 375 : 390);
                    Engine::Canvas::SetDensity(isPhone ? 160 : 96);
                    world.Steps(2);
                }
                EXPECT_EQ(FaultsOf(panel.Object()), "");
            }
            Engine::Canvas::SetDensity(0);
            SavePicture("menu-new-crew", 1920, 1080);
        }
        Tap("CharacterDrawStatsMenuPanel/Plate/Footer/Accept");
        world.Steps(20, 0.05);
    }
    EXPECT_EQ(welcomed, 2);
}

}  // namespace
}  // namespace Orvane2
