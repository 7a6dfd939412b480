#pragma once
#include "Orvane2/Lobby/LobbyProps.h"

namespace SharedModel {
enum class GenderType : int;
}

namespace Orvane2 {

// The washroom, where newcomers dress.
class CharacterCustomisationController : public PlayerTrigger {
public:
    std::vector<Engine::Handle<Engine::Object>> stands;  // before the mirrors

    // ---- Who comes back after the first of the two steps ----
    Engine::Vector3 StandOf(SharedModel::GenderType gender) const;
    void RejoinWithGender(SharedModel::GenderType gender);
    COMPONENT

protected:
    void PlayerEntered() override;

private:
    Engine::Routine Dress(SharedModel::GenderType gender);
};

}  // namespace Orvane2
