#include "Orvane2/Menus/ItemPanels.h"

#include "Orvane2/Home/MenuTest.h"

namespace Orvane2 {
namespace {

struct ItemPanelsTest : MenuTest {
    std::shared_ptr<SharedModel::Item> Own(int itemDesignId) {
        for (const auto& item : SharedModel::Each(Record().Items))
            if (item->ItemDesignId == itemDesignId) return item;
        throw std::runtime_error("There is no such item");
    }
};

TEST_F(ItemPanelsTest, LooksAtTheThingsOfACaptain) {
    ComeHome("captain");
    Home::OpenItemOptions(Own(1103));
    Look("menu-item-options");
    Look("menu-item-options-phone", 844, 390);
    CloseAll();
    Home::OpenItemDetails(*SharedModel::ItemDesign::FindById(1159));
    Look("menu-item-details");
}

}  // namespace
}  // namespace Orvane2
