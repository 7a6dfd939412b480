#include "SharedModel/Models/Ship/ShipRecord.h"

#include "SharedModel/GameLogic/GamePlayer.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {

const SharedModel::ShipDesign* ShipRecord::ShipDesign() const { return ShipDesign::FindById(ShipDesignId); }

void ShipRecord::SetShipDesign(const SharedModel::ShipDesign& design) { ShipDesignId = design.Id; }

const SharedModel::ShipDesign* ShipRecord::UpgradeShipDesign() const {
    return ShipDesign::FindById(UpgradeShipDesignId);
}

int ShipRecord::ShipLevel() const { return OrBlank(ShipDesign()).ShipLevel; }

int ShipRecord::ImmunityHours() const {
    const int level = ShipLevel();
    return level > 10 ? 8 : level < 8 ? 12 : 10;
}

Text ShipRecord::ShipName() const {
    if (!User) return "";
    if (!_shipName.IsNullOrEmpty()) return _shipName;
    return User->UserType == UserType::Mission ? OrBlank(ShipDesign()).ShipDesignName : User->UserName;
}

const std::shared_ptr<ShipLayout>& ShipRecord::ActiveLayout() const {
    if (_activeLayout) return _activeLayout;
    for (const std::shared_ptr<ShipLayout>& layout : Each(ShipLayouts))
        if (layout->ShipLayoutType == ShipLayoutType::ACTIVE) return _activeLayout = layout;
    return _activeLayout;
}

// The text holds the active layout twice: by itself and among the layouts. It must be one object again, or changes of
// the one would miss the other.
void ShipRecord::AfterRead() {
    if (!_activeLayout) return;
    for (const std::shared_ptr<ShipLayout>& layout : Each(ShipLayouts))
        if (layout->Id == _activeLayout->Id) _activeLayout = layout;
}

RoomLayout* ShipRecord::FindRoomLayout(int roomId) const {
    const ShipLayout* const layout = ActiveLayout().get();
    return layout ? layout->GetRoomLayout(roomId) : nullptr;
}

RoomLayout* ShipRecord::GetRoomLayout(int roomId) const {
    RoomLayout* const layout = FindRoomLayout(roomId);
    if (!layout || Self().IsInBattle) return layout;
    const Room* const room = GetRoom(layout->Id);
    if (room && room->RoomDesign()) layout->UpdateBuiltAmmo(*room->RoomDesign(), DateTimeHelper::UtcNow());
    return layout;
}

bool ShipRecord::IsBuilt(const Room& room) const {
    const RoomLayout* const layout = FindRoomLayout(room.Id);
    return layout && layout->RoomLayoutStatus != RoomStatus::Building;
}

bool ShipRecord::IsAtWork(const Room& room) const {
    const RoomLayout* const layout = FindRoomLayout(room.Id);
    return layout && !layout->HasBuilders();
}

Room* ShipRecord::GetRoom(int roomId) const { return FindById(Rooms, roomId); }
Character* ShipRecord::GetCharacter(int characterId) const { return FindById(Characters, characterId); }
Item* ShipRecord::GetItem(int itemId) const { return FindById(Items, itemId); }

Character* ShipRecord::GetCaptainCharacter() const {
    for (const std::shared_ptr<Character>& character : Each(Characters))
        if (character->IsCaptain()) return character.get();
    return nullptr;
}

std::vector<Character*> ShipRecord::GetGroundBattleCharacters(const std::vector<int>& characterIds) const {
    std::vector<Character*> chosen;
    for (size_t i = 0; i < characterIds.size(); ++i) {
        Character* const character = GetCharacter(characterIds[i]);
        if (!character) continue;
        character->GroundBattlePositionIndex = static_cast<int>(i);
        chosen.push_back(character);
    }
    return chosen;
}

int ShipRecord::FullHp() const {
    int hp = OrBlank(ShipDesign()).Hp;
    for (const std::shared_ptr<Room>& room : Each(Rooms))
        if (room->RoomType() == RoomType::Hull && FindRoomLayout(room->Id)) hp += room->Design().Capacity;
    return hp;
}

double ShipRecord::UpdateShipHp(std::optional<DateTime> dateTime) {
    const SharedModel::ShipDesign* const design = ShipDesign();
    if (!design) return Hp;
    const DateTime now = dateTime.value_or(Core::Clock::UtcNow());
    if (now > UpdateDate) {
        if (design->RepairTime > 0) Hp += (now - UpdateDate).TotalSeconds() / design->RepairTime;
        UpdateDate = now;
    }
    return Hp = std::min<double>(Hp, FullHp());
}

double ShipRecord::ShipCurrentHpBase100() { return UpdateShipHp(DateTimeHelper::UtcNow()) * 100; }

double ShipRecord::SecondsToRepair() {
    return (FullHp() - UpdateShipHp(DateTimeHelper::UtcNow())) * OrBlank(ShipDesign()).RepairTime;
}

int ShipRecord::Width() const { return OrBlank(ShipDesign()).Columns * Constant::WIDTH_PIXELS; }
int ShipRecord::Height() const { return OrBlank(ShipDesign()).Rows * Constant::WIDTH_PIXELS; }

std::optional<Point> ShipRecord::CenterPoint() const {
    if (!TopLeftPoint) return {};
    return Point(TopLeftPoint->X + Width() * 0.5, TopLeftPoint->Y - Height() * 0.5);
}

void ShipRecord::SetCenterPoint(Point center) {
    TopLeftPoint = Point(center.X - Width() * 0.5, center.Y + Height() * 0.5);
}

double ShipRecord::CenterX() const { return CenterPoint().value_or(Point{}).X; }
double ShipRecord::CenterY() const { return CenterPoint().value_or(Point{}).Y; }

DateTime ShipRecord::Now() const { return Self().GamePlayer ? Self().GamePlayer->Now() : DateTimeHelper::UtcNow(); }

void ShipRecord::UpdateAllModelVersion() {
    for (const std::shared_ptr<Room>& room : Each(Rooms)) room->RaiseVersion();
    for (const std::shared_ptr<Character>& character : Each(Characters)) character->RaiseVersion();
    for (const std::shared_ptr<Character>& fallen : Self().DeadCharacters) fallen->RaiseVersion();
    RaiseVersion();
}

std::shared_ptr<Ship> ShipRecord::HideNonBattleData() const {
    auto copy = std::make_shared<Ship>();
    copy->CopyFrom(&Self());
    copy->SetActiveLayout(ActiveLayout());
    copy->Researches = Researches;
    copy->Items = Items;
    copy->Characters = Characters;
    copy->Rooms = MakeList<Room>();
    for (const std::shared_ptr<Room>& room : Each(Rooms))
        if (FindRoomLayout(room->Id)) copy->Rooms->push_back(room);
    if (User) copy->KeepUser(User->HideSensitiveInfo());
    return copy;
}

std::shared_ptr<Ship> ShipRecord::HideDetail() const {
    auto copy = std::make_shared<Ship>();
    copy->CopyFrom(&Self());
    copy->SetActiveLayout(std::make_shared<ShipLayout>());
    copy->Rooms = MakeList<Room>();
    copy->Characters = MakeList<Character>();
    copy->Items = MakeList<Item>();
    copy->Researches = MakeList<Research>();
    return copy;
}

std::shared_ptr<Ship> ShipRecord::BattleClone() const {
    const std::shared_ptr<Ship> shared = HideNonBattleData();
    std::shared_ptr<Ship> clone = Core::FromJson<Ship>(shared->ToJson());
    clone->PowerScore = PowerScore;
    clone->KeepUser(shared->_keptUser);
    return clone;
}

std::shared_ptr<Ship> ShipRecord::CurrentShipModel() { return Services().Client->Ship(); }

void ShipRecord::AddRoomHolder(std::shared_ptr<Room> room) {
    if (!Rooms) Rooms = MakeList<Room>();
    Rooms->push_back(std::move(room));
}

void ShipRecord::RemoveRoomHolder(const Room& room) {
    if (Rooms) std::erase_if(*Rooms, [&](const std::shared_ptr<Room>& held) { return held.get() == &room; });
}

}  // namespace SharedModel
