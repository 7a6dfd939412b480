#include "Orvane2/Session/GraphicsController.h"

#include "Engine/Platform/Game.h"
#include "Engine/Render/Drawing.h"
#include "TenvoEngine/Controller/NotificationController.h"

namespace Orvane2 {

using TenvoEngine::SaveManager;

DESCRIBE_COMPONENT(GraphicsController, TenvoEngine::SingletonBase)
    MEMBERS(lens, minimumFrameRate, refreshTime, qualityLevelDelay, qualityLevelCheckSetWait)
END

// A new version may run faster or slower, so it chooses anew.
static constexpr const char *QualityLevelKey = "orv2Graphics:QualityLevel" VERSION,
                            *GraphicToggleSettingFlagKey = "GraphicToggleSettingFlag";

static std::string KeyOf(const std::string& effect) { return "orv2Graphics:" + effect; }

void GraphicsController::OnStart() {
    for (auto& [effect, settings] : lens->Effects) {
        settings.IsActive = SaveManager::GetInt(KeyOf(effect), settings.IsActive);
        SaveManager::SetInt(KeyOf(effect), settings.IsActive);  // a later version may begin with others
    }
    _currentGraphicToggleSettingsFlag =
        SaveManager::GetInt(GraphicToggleSettingFlagKey, static_cast<int>(GraphicToggleSettingsFlags::All));
    Orvane2::QualityLevel kept{};
    if (Core::TryParseEnum(SaveManager::GetString(QualityLevelKey), kept)) Apply(kept);
}

// ---- Quality ----

void GraphicsController::Apply(Orvane2::QualityLevel level) {
    static constexpr struct {
        float Detail;
        int FrameRate;
    } levels[] = {{0.5f, 30}, {1, 30}, {1, 60}, {1, 0}};
    const auto& settings = levels[static_cast<size_t>(level)];
    _level = level;
    Engine::FrameRate = settings.FrameRate;
    Engine::Drawing::Detail = settings.Detail;
    Engine::Object::MarkAllChanged();
}

void GraphicsController::UpdateQualityLevel() {
    if (ChoosesQuality && !_trial.IsRunning() && !SaveManager::HasKey(QualityLevelKey))
        _trial = DeterministicQualityLevel();
}

void GraphicsController::SetGraphicsQualityLevel(Orvane2::QualityLevel level) {
    Apply(level);
    SaveManager::SetInt(QualityLevelKey, static_cast<int>(level));
}

// The highest level, or the one below where that does not run smoothly.
Engine::Routine GraphicsController::DeterministicQualityLevel() {
    co_await Engine::WaitRealTime(qualityLevelDelay);
    if (SaveManager::HasKey(QualityLevelKey)) co_return;  // the player has chosen meanwhile
    Apply(QualityLevel::Ultra);
    co_await Engine::WaitRealTime(qualityLevelCheckSetWait);
    int frames = 0;
    const double start = Engine::World::Current().RealTime();
    double elapsed = 0;
    for (; elapsed < refreshTime; ++frames) {
        co_await Engine::NextFrame();
        elapsed = Engine::World::Current().RealTime() - start;
    }
    if (SaveManager::HasKey(QualityLevelKey)) co_return;
    SetGraphicsQualityLevel(frames / elapsed < minimumFrameRate ? QualityLevel::High : QualityLevel::Ultra);
}

// ---- Effects ----

bool GraphicsController::GetGraphicToggleFlag(GraphicToggleSettingsFlags flag) {
    return _currentGraphicToggleSettingsFlag & static_cast<int>(flag);
}

void GraphicsController::SetGraphicToggleFlag(GraphicToggleSettingsFlags flag, bool on) {
    const int bits = static_cast<int>(flag);
    int& mask = _currentGraphicToggleSettingsFlag;
    mask = on ? mask | bits : mask & ~bits;
    SaveManager::SetInt(GraphicToggleSettingFlagKey, mask);
    if (auto* const bus = TenvoEngine::NotificationController::Instance())
        bus->SendNotification(TenvoEngine::NotificationType::GameSettingUpdate);
}

bool GraphicsController::IsEffectOn(const std::string& effect) const {
    GraphicToggleSettingsFlags flag{};
    if (Core::TryParseEnum(effect, flag)) return GetGraphicToggleFlag(flag);
    const Engine::PostEffect* const found = lens->Effects.Find(effect);
    return found && found->IsActive;
}

void GraphicsController::SetEffect(const std::string& effect, bool on) {
    GraphicToggleSettingsFlags flag{};
    if (Core::TryParseEnum(effect, flag)) return SetGraphicToggleFlag(flag, on);
    if (Engine::PostEffect* const found = lens->Effects.Find(effect)) found->IsActive = on;
    SaveManager::SetInt(KeyOf(effect), on);
}

}  // namespace Orvane2
