#include "Orvane2/Menus/ItemPanels.h"

#include "Orvane2/Home/HomeTest.h"
#include "TenvoEngine/LookFaults.h"
#include "TenvoEngine/Panels/MenuPanelController.h"

namespace Orvane2 {
namespace {

struct ItemPanelsTest : HomeTest {
    std::shared_ptr<SharedModel::Item> Own(int itemDesignId) {
        for (const auto& item : SharedModel::Each(Record().Items))
            if (item->ItemDesignId == itemDesignId) return item;
        throw std::runtime_error("There is no such item");
    }
    std::string TextOf(std::string_view label) {
        return std::string(canvas->Find("Panels")->Find(label)->Get<Engine::Label>()->Text());
    }
    void Look(const std::string& picture, int width = 1280, int height = 720) {
        world.Steps(20, 0.05);
        SavePicture(picture, width, height);
        EXPECT_EQ(TenvoEngine::FaultsOf(*canvas->Find("Panels")), "");
        Engine::Canvas::SetScreen({1920, 1080});
        world.Steps(2);
    }
};

TEST_F(ItemPanelsTest, LooksAtTheThingsOfACaptain) {
    ComeHome("captain");
    Home::OpenItemOptions(Own(1103));
    Look("menu-item-options");
    Look("menu-item-options-phone", 844, 390);
    TenvoEngine::MenuPanelController::CloseAllMenuPanels();
    world.Steps(20, 0.05);
    Home::OpenItemDetails(*SharedModel::ItemDesign::FindById(1159));
    Look("menu-item-details");
}

}  // namespace
}  // namespace Orvane2
