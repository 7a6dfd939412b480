#pragma once
#include "TenvoEngine/Controller/NotificationController.h"

// Marks on what only decorates: it follows the player's settings, also in the middle of a battle. What a player must
// know has none of them.
namespace Orvane2 {

class AbstractGameSetting : public TenvoEngine::TenvoBehaviour {
public:
    std::span<const TenvoEngine::NotificationType> ListenNotificationTypes() const override;
    void OnNotificationReceived(TenvoEngine::NotificationType, const std::any&) override { UpdateSetting(); }
    void OnEnable() override;
    static const Core::RecordType& Type();
    void OwnTable() const {}

protected:
    // Its object stays active, or nobody would tell it when the setting comes back.
    virtual void UpdateSetting() = 0;
};

// Everything at and below its object shows with the visual effects. It must have no group of its own that fades.
class VFXConfig : public AbstractGameSetting {
public:
    COMPONENT

protected:
    void UpdateSetting() override;
};

// All particles at and below its object.
class ParticleConfig : public AbstractGameSetting {
public:
    COMPONENT

protected:
    void UpdateSetting() override;
};

// The light on its object shows with the visual effects.
class LightingConfig : public AbstractGameSetting {
public:
    COMPONENT

protected:
    void UpdateSetting() override;
};

}  // namespace Orvane2
