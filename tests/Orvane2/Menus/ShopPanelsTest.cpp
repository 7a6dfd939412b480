#include "Orvane2/Menus/ShopPanels.h"

#include "Orvane2/Home/MenuTest.h"
#include "Orvane2/Menus/BankPanel.h"
#include "Orvane2/Menus/CraftingPanel.h"
#include "Orvane2/Menus/ItemPanels.h"

namespace Orvane2 {
namespace {

struct ShopPanelsTest : MenuTest {};

TEST_F(ShopPanelsTest, Quick) {
    for (const char* name : {"BankMenuPanel", "VipProgressMenuPanel", "ShopMenuPanel", "ShopBrightstallMenuPanel", "FabricateMenuPanel","ItemOptionSellMenuPanel","../Shops/VipTier","../Shops/Bundle","../Shops/Recipe"})
        EXPECT_TRUE(Engine::Template::Load(std::string("MenuPanelPrefabs/") + name));
}
TEST_F(ShopPanelsTest, ShowsThem) {
    ComeHome("captain");
    Home::OpenBank();
    Look("menu-bank");
    Look("menu-bank-phone", 844, 390);
    Tap("Vip");
    Look("menu-vip");
    Look("menu-vip-phone", 844, 390);
    CloseAll();
    Home::OpenShop();
    Look("menu-shop");
    Look("menu-shop-phone", 844, 390);
    Home::OpenItemShop();
    Look("menu-item-shop");
    Look("menu-item-shop-phone", 844, 390);
    CloseAll();
    Home::OpenCrafting();
    Look("menu-crafting");
    Look("menu-crafting-phone", 844, 390);
}

}  // namespace
}  // namespace Orvane2
