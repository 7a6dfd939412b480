#include "Core/Strings.h"
#include "LocalServer/Battles.h"
#include "LocalServer/Economy.h"
#include "LocalServer/Mails.h"
#include "LocalServer/Newcomers.h"
#include "LocalServer/Objectives.h"
#include "LocalServer/Profiles.h"
#include "LocalServer/Routes.h"
#include "LocalServer/Settle.h"
#include "SharedModel/Apis/ShipMessages.h"
#include "SharedModel/BLLs/HullBLL.h"
#include "SharedModel/BLLs/ShipSkinBLL.h"
#include "SharedModel/FixedIds.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Designs/ShipSkinDesign.h"
#include "SharedModel/Models/Setting.h"

namespace LocalServer {

// ---- The ships of others ----

static void ServeLooking(Router& router) {
    router.Serve<InspectShipRequest>([](Call& call, const auto& request, auto& response) {
        Player& other = call.Realm.PlayerOf(request.UserId);
        Settle(other);
        response.User = other.User().HideSensitiveInfo();
        response.Ship = other.Ship().HideDetail();
        response.Ship->ActiveLayout()->CurrentShipSkinDesignId = other.Ship().ActiveLayout()->CurrentShipSkinDesignId;
        const Character* const captain = other.Captain();
        if (!captain) return;
        const auto face = std::make_shared<Character>();  // nothing more is told without a scan
        face->CharacterDesignId = captain->CharacterDesignId;
        face->CharacterLookJson = captain->CharacterLookJson;
        response.Ship->Characters->push_back(face);
    });
    router.Serve<ScanShipRequest>([](Call& call, const auto& request, auto& response) {
        Require(RoomDesign::IsResearchFinished(call.Ship().Researches, FixedIds::ShipScanResearch),
                "Something has to be found out first.");
        if (request.BattleId) BattleOf(call.Realm, *request.BattleId, call.UserId);
        Player& other = call.Realm.PlayerOf(request.InspectedUserId);
        Settle(other);
        PayKorrin(call.Me(), Constant::ScanShipKorrinCost);
        Progress(call.Me(), ObjectiveType::Scan);
        response.User = other.User().HideSensitiveInfo();
        response.Ship = other.Ship().HideNonBattleData();
    });
}

// ---- The hull ----

static void ChangeHull(Call& call, int shipDesignId, bool isTransformation, bool useKorrin) {
    const ShipDesign& next = Found(ShipDesign::FindById(shipDesignId), "There is no such hull.");
    Player& me = call.Me();
    Ship& ship = me.Ship();
    Require(!ship.UpgradeShipDesignId, "Your ship is in the dock already.");
    Require(HullBLL::IsOpen(me.User(), ship, next) && isTransformation == (next.ShipLevel == ship.ShipLevel()),
            "This hull is not open to you.");
    Pay(me, HullBLL::Cost(me.User(), ship, next), useKorrin);
    ship.UpgradeShipDesignId = next.Id;
    ship.UpgradeStartDate = Core::Clock::UtcNow();
    me.Touch(ship);
    Settle(me);
}

// Who is ashore chooses a first ship, in a colour of its people.
static void ChooseShip(Call& call, const ChooseShipRequest& request, const std::string& newcomer) {
    Player& me = call.Me();
    Require(!me.HasShip(), "You have a ship already.");
    const ShipDesign& hull = Found(ShipDesign::FindById(request.ShipDesignId), "There is no such ship.");
    const Race* const people = hull.CurrentRace();
    Require(people && hull.ShipLevel == 1 && hull.ShipType == ShipType::Player, "Nobody begins with this ship.");
    const ShipSkinDesign* const skin = ShipSkinDesign::FindById(request.ShipSkinDesignId);
    Require(!request.ShipSkinDesignId || (skin && ShipSkinBLL::IsFirstPaint(*skin, *people)),
            "This paint is not for this ship.");
    if (!me.Ship().GetCaptainCharacter()) SetGender(me, request.GenderType);
    if (request.CaptainCharacterLookJson) SetLooks(me, me.User().GenderType, request.CaptainCharacterLookJson);
    MoveAboard(me, newcomer, hull);
    me.User().TutorialStatus |= static_cast<int>(TutorialStatus::ChooseShip);
    SendMail(me, "You forgot your change. Come back and tell us where you have been. The Copper Kettle",
             ParseObject().AddKorrin(5));
    if (!skin) return;
    me.User().UnlockedShipSkinIds = std::to_string(skin->Id);
    Granted(ShipSkinBLL::UpdateShipSkin(me.User(), me.Ship(), *skin));
}

static void ServeHull(Router& router, const std::string& newcomer) {
    router.Serve<UpgradeShipRequest>([](Call& call, const auto& request, auto&) {
        ChangeHull(call, request.ShipDesignId, false, request.UseKorrinConvert);
    });
    router.Serve<TransformShipRequest>([](Call& call, const auto& request, auto& response) {
        ChangeHull(call, request.ShipDesignId, true, request.UseKorrinConvert);
        response.Success = true;
    });
    router.Serve<RefreshShipUpgradeRequest>([](Call& call, const auto&, auto&) { call.Touch(call.Ship()); });
    router.Serve<SpeedUpShipUpgradeUsingCreditsRequest>([](Call& call, const auto&, auto& response) {
        Player& me = call.Me();
        Require(me.Ship().UpgradeShipDesignId.has_value(), "Your ship is not in the dock.");
        PayForTime(me, SecondsInDock(me));
        MoveIntoUpgrade(me);
        response.Success = true;
    });
    router.Serve<SpeedUpShipHpRequest>([](Call& call, const auto&, auto& response) {
        RequireFree(call);
        Ship& ship = call.Ship();
        const double seconds = ship.SecondsToRepair();
        Require(seconds > 0, "Your ship is in good repair.");
        PayForTime(call.Me(), seconds);
        ship.Hp = ship.FullHp();
        ship.UpdateDate = Core::Clock::UtcNow();
        call.Touch(ship);
        response.Success = true;
    });
    router.Serve<ChooseShipRequest>([newcomer](Call& call, const auto& request, auto& response) {
        ChooseShip(call, request, newcomer);
        response.Ship = WithoutLists(call.Ship());
    });
}

// ---- Its looks ----

static void ServeSkins(Router& router) {
    router.Serve<BuyShipSkinRequest>([](Call& call, const auto& request, auto&) {
        const ShipSkinDesign& skin =
            Found(ShipSkinDesign::FindById(request.ShipSkinDesignId), "There is no such paint.");
        Require(call.Ship().CheckRequirementString(skin.RequirementString.Value()), "This is not for sale.");
        Player& me = call.Me();
        Item& korrin = StackOf(me, Constant::KORRIN_ITEM_DESIGN_ID);
        Trade(me, [&] { return ShipSkinBLL::BuyShipSkin(me.User(), korrin, skin); });
        me.Touch(me.User());
    });
    router.Serve<UpdateShipSkinRequest>([](Call& call, const auto& request, auto&) {
        const ShipSkinDesign& skin =
            Found(ShipSkinDesign::FindById(request.ShipSkinDesignId), "There is no such paint.");
        Granted(ShipSkinBLL::UpdateShipSkin(call.Me().User(), call.Ship(), skin));
        call.Touch(*call.Ship().ActiveLayout());
    });
}

// ---- Layouts ----

static void ServeLayouts(Router& router) {
    router.Serve<ListShipLayoutRequest>(
        [](Call& call, const auto&, auto& response) { response.ShipLayouts = Each(call.Ship().ShipLayouts); });
    router.Serve<BuyShipLayoutRequest>([](Call& call, const auto&, auto& response) {
        response.ShipLayout = CopyOf(call.Touch(*Granted(call.Ship().BuyShipLayout()).PurchasedShipLayout));
    });
    router.Serve<SaveShipLayoutRequest>([](Call& call, const auto& request, auto& response) {
        response.ShipLayout =
            CopyOf(call.Touch(*Granted(call.Ship().SaveShipLayout(request.ShipLayoutId)).SavedShipLayout));
    });
    router.Serve<EditShipLayoutNameRequest>([](Call& call, const auto& request, auto&) {
        constexpr size_t longest = 30;
        const std::string& name = request.ShipLayoutName.Value();  // "" where there is none
        Require(Core::Utf16Length(name) <= longest, "This name is too long.");
        call.Touch(*Granted(call.Ship().EditShipLayoutName(request.ShipLayoutId, name)).EditedShipLayout);
    });
    router.Serve<LoadShipLayoutRequest>([](Call& call, const auto& request, auto& response) {
        RequireFree(call);
        Player& me = call.Me();
        const LoadShipLayoutResult loaded =
            Granted(Rearrange(me, [&] { return me.Ship().LoadShipLayout(request.ShipLayoutId); }));
        StoreMisfits(me);
        for (const std::shared_ptr<Room>& room : Each(me.Ship().Rooms)) me.Touch(*room);
        for (const std::shared_ptr<Character>& member : Each(me.Ship().Characters)) me.Touch(*member);
        me.Touch(*loaded.PreviousShipLayout);
        response.ShipLayout = CopyOf(call.Touch(*loaded.LoadedShipLayout));
    });
    router.Serve<DeleteShipLayoutRequest>([](Call& call, const auto& request, auto&) {
        ShipLayout& layout =
            Found(FindById(call.Ship().ShipLayouts, request.ShipLayoutIdToDelete), "Ship Layout is not found");
        Require(layout.ShipLayoutType == ShipLayoutType::TEMPLATE, "This layout is in use.");
        call.Me().Remove(layout);
    });
}

void ServeShips(Router& router, const std::string& newcomer) {
    ServeLooking(router);
    ServeHull(router, newcomer);
    ServeSkins(router);
    ServeLayouts(router);
}

}  // namespace LocalServer
