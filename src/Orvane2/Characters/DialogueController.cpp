#include "Orvane2/Characters/DialogueController.h"

#include <algorithm>

#include "Engine/Canvas/Layout.h"
#include "Orvane2/Effects/FaceCamera.h"

namespace Orvane2 {

using Engine::Tween;

DESCRIBE(DialogueControllerBase, Engine::Component)
    MEMBERS(nameText, msgText, mostWidth)
END
DESCRIBE_COMPONENT(DialogueControllerNPC, DialogueControllerBase)
    MEMBERS(canvasGroup, fadeInTime, fadeOutTime)
END
DESCRIBE_COMPONENT(DialogueControllerLobbyNPC, DialogueControllerNPC)
    MEMBERS(factionBannerCanvasGroup)
END
DESCRIBE_COMPONENT(CharacterDialogueBox, DialogueControllerBase)
    MEMBERS(paper, messageDisplayAnimTime, messageDisplayTime)
END
DESCRIBE_COMPONENT(DialogueControllerPlayer, CharacterDialogueBox)
    MEMBERS(nameOnlyText)
END
DESCRIBE_COMPONENT(RadiusDialogueDismiss, Engine::Component)
    MEMBERS(dialogueController)
END

void DialogueControllerBase::SetMsg(std::string message) {
    SetMultiMsg(std::move(message));
    msgText->ShowAll();
}

void DialogueControllerBase::SetMultiMsg(std::string message) {
    auto& room = msgText->Object().GetOrAdd<Engine::LayoutElement>();
    const Engine::TextStyle& style = msgText->Object().Get<Engine::Label>()->Style();
    room.PreferredWidth = std::min(Engine::TextLayout::PreferredWidth(message, style), mostWidth);
    room.Refresh();
    msgText->Write(std::move(message));
    if (!std::exchange(_isShowingMsg, true)) PlayDialogueAni(true);
}

void DialogueControllerBase::DismissDialogue() {
    if (!std::exchange(_isShowingMsg, false)) return;
    msgText->Stop();
    PlayDialogueAni(false);
}

static Tween Fade(Engine::CanvasGroup& group, float alpha, double duration, Engine::Easing easing) {
    const auto step = [&group](float value) { group.SetAlpha(value); };
    return Tween::Value(group.Alpha(), alpha, duration, step, &group.Object()).Ease(easing);
}

void DialogueControllerNPC::PlayDialogueAni(bool enable) {
    _fade.Stop();
    _fade = enable ? Fade(*canvasGroup, 1, fadeInTime, Engine::Easing::In)
                   : Fade(*canvasGroup, 0, fadeOutTime, Engine::Easing::Out);
}

void DialogueControllerLobbyNPC::PlayDialogueAni(bool enable) {
    DialogueControllerNPC::PlayDialogueAni(enable);
    _bannerFade.Stop();
    _bannerFade = Fade(*factionBannerCanvasGroup, enable ? 0 : 1, fadeInTime, Engine::Easing::In);
}

// ---- Paper that unfolds ----

void CharacterDialogueBox::SetMsg(std::string message) {
    DialogueControllerBase::SetMsg(std::move(message));
    _display.Stop();
    _display = FoldLater();
}

Engine::Routine CharacterDialogueBox::FoldLater() {
    co_await Engine::Wait(messageDisplayTime);
    DismissDialogue();
}

void CharacterDialogueBox::PlayDialogueAni(bool enable) {
    _fold.Stop();
    if (enable && !paper->IsActiveSelf()) {
        paper->SetScale({1, 0, 1});
        paper->SetActive(true);
    }
    _fold = Tween::Scale(*paper, {1, enable ? 1 : 0, 1}, messageDisplayAnimTime);
    if (!enable) _fold.OnComplete([this] { paper->SetActive(false); });
}

static constexpr float Edge = 8;

// How far something of that width over somebody has to move so that it stays on the screen.
static float Aside(const Engine::Object& speaker, float width) {
    const Engine::Camera* const camera = CameraOf(speaker);
    if (!camera) return 0;
    const float unit = Engine::Canvas::UsualScale(), half = width / 2 + Edge;
    const float place = camera->WorldToScreenPoint(speaker.WorldPosition()).x;
    const Engine::Rectangle safe = Engine::Canvas::SafeArea();
    const float least = (safe.X - place) / unit + half, most = (safe.Max().x - place) / unit - half;
    return least > 0 ? least : std::min(most, 0.0f);
}

void CharacterDialogueBox::LateUpdate() {
    constexpr float Corner = 18;
    if (!paper->IsActive()) return;
    const float width = paper->Rectangle().Width, aside = Aside(Object(), width);
    if (aside == paper->Placement().Position.x) return;
    Engine::Object& tail = *paper->Find("Tail");
    const float reach = std::max(width / 2 - Corner, 0.0f);  // a short word fills less than both corners
    paper->SetPosition({aside, paper->Placement().Position.y, 0});
    tail.SetPosition({std::clamp(-aside, -reach, reach), tail.Placement().Position.y, 0});
}

void CharacterDialogueBox::OnDisable() {
    DismissDialogue();
    _fold.Finish();
}

void DialogueControllerPlayer::SetName(std::string name) {
    nameOnlyText->SetText(name);
    MeasureName();
    CharacterDialogueBox::SetName(std::move(name) + ":");
}

Engine::Rectangle DialogueControllerPlayer::PlaceOfName() const {
    const Engine::Camera* const camera = CameraOf(Object());
    if (!camera) return {};
    const Engine::Object& name = nameOnlyText->Object();
    const float unit = Engine::Canvas::UsualScale();
    const Engine::Vector2 feet(camera->WorldToScreenPoint(Object().WorldPosition()));
    const Engine::Vector2 size = name.Rectangle().Size() * unit;
    return {feet.x + name.Placement().Position.x * unit - size.x / 2, feet.y, size.x, size.y};
}

void DialogueControllerPlayer::RaiseName(float pixels) {
    Engine::Object& name = nameOnlyText->Object();
    const float height = pixels / Engine::Canvas::UsualScale();
    if (height != name.Placement().Position.y) name.SetPosition({name.Placement().Position.x, height, 0});
}

void DialogueControllerPlayer::MarkAsOwn() {
    Engine::TextStyle style = nameOnlyText->Style();
    style.Bold = true;
    style.Size += 2;
    nameOnlyText->SetStyle(style);
    nameOnlyText->SetColor(*Engine::Color::Parse("Paper"));
    MeasureName();
}

void DialogueControllerPlayer::MeasureName() {
    Engine::Object& name = nameOnlyText->Object();
    const float width = Engine::TextLayout::PreferredWidth(nameOnlyText->Text().Value(), nameOnlyText->Style());
    name.SetSize({width, name.Rectangle().Height});
}

// Whoever leaves takes it along.
void DialogueControllerPlayer::LateUpdate() {
    CharacterDialogueBox::LateUpdate();
    Engine::Object& name = nameOnlyText->Object();
    if (!name.IsActive()) return;
    const float width = name.Rectangle().Width, most = width / 2 + Edge;
    const float aside = std::clamp(Aside(Object(), width), -most, most);
    if (aside != name.Placement().Position.x) name.SetPosition({aside, name.Placement().Position.y, 0});
}

void DialogueControllerPlayer::PlayDialogueAni(bool enable) {
    CharacterDialogueBox::PlayDialogueAni(enable);
    nameOnlyText->Object().SetActive(!enable && _isNameShown);
}

void DialogueControllerPlayer::ShowName(bool show) {
    if (std::exchange(_isNameShown, show) != show) nameOnlyText->Object().SetActive(show && !IsShowingMsg());
}

// ---- Named, but read by nobody ----

void RadiusDialogueDismiss::OnStart() {
    Object().Get<Engine::Collider>()->Left.Add([this](Engine::Collider& body) {
        if (body.Object().Tag == "Player") dialogueController->DismissDialogue();
    });
}

}  // namespace Orvane2
