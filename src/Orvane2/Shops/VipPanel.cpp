#include "Orvane2/Shops/VipPanel.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "Core/Format.h"
#include "Engine/Template.h"
#include "Orvane2/Items/ItemCards.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/VipDesign.h"
#include "TenvoEngine/Controller/GameSceneController.h"

namespace Orvane2 {

using Engine::Color, Engine::Vector2, Engine::Vector3;
using SharedModel::Translate, SharedModel::VipDesign;

DESCRIBE_COMPONENT(Garland, Engine::Component)
    MEMBERS(wholeLine, litLine, sag)
END

DESCRIBE_COMPONENT(VipTierCellController, Engine::Component)
    MEMBERS(lamp, plate, tierProfileImage, vipTitle, pointText, descriptionText, nextTierRequireText, perks, body,
            statContainerCanvasGroupUi, tierPictures)
END

DESCRIBE_COMPONENT(VipProgressMenuPanel, TenvoEngine::MenuPanelFullScreen)
    MEMBERS(tierView, garland, blockPanelUi)
END

// ---- The garland ----

static constexpr int PiecesOfASpan = 16;

void Garland::HangOn(std::vector<Engine::Handle<Engine::Object>> lamps) {
    _lamps = std::move(lamps);
    Hang();
}

Vector2 Garland::PlaceOf(const Engine::Object& lamp) const {
    return Vector2(wholeLine->Object().ToLocal(lamp.WorldPosition()));
}

void Garland::LateUpdate() {
    if (_lamps.empty() || _points.back() == PlaceOf(*_lamps.back())) return;
    Hang();
    LightUpTo(_lit);
}

void Garland::Hang() {
    _points.clear();
    for (size_t i = 0; i + 1 < _lamps.size(); ++i) {
        const Vector2 from = PlaceOf(*_lamps[i]), to = PlaceOf(*_lamps[i + 1]);
        for (int piece = 0; piece < PiecesOfASpan; ++piece) {
            const float part = static_cast<float>(piece) / PiecesOfASpan;
            _points.push_back(glm::mix(from, to, part) - Vector2(0, sag * 4 * part * (1 - part)));
        }
    }
    if (!_lamps.empty()) _points.push_back(PlaceOf(*_lamps.back()));
    wholeLine->SetPoints(_points);
}

void Garland::LightUpTo(float place) {
    _lit = place;
    if (_points.empty()) return;
    const float end = std::clamp(place * PiecesOfASpan, 0.0f, static_cast<float>(_points.size()) - 1);
    const auto whole = static_cast<size_t>(end);
    std::vector<Vector2> lit(_points.begin(), _points.begin() + static_cast<std::ptrdiff_t>(whole) + 1);
    if (whole + 1 < _points.size()) lit.push_back(glm::mix(_points[whole], _points[whole + 1], end - std::floor(end)));
    litLine->SetPoints(std::move(lit));
}

// ---- A tier ----

void VipTierCellController::UpdateUi(const VipDesign& tier) {
    vipTitle->SetText(Translate(tier.VipName));
    if (const auto level = static_cast<size_t>(tier.VipLevel); level < tierPictures.size())
        tierProfileImage->SetPicture(tierPictures[level]);
    pointText->SetText(fmt::format("{}", tier.MinPurchasePoints));
    const std::tuple<int, const char*, const char*> all[] = {
        {tier.BonusKorrinPercentage, "+{}%", "Korrin in packs"},
        {tier.BonusXpPercentage, "+{}%", "XP"},
        {tier.RushCostReductionPercentage, "-{}%", "Rush"},
        {tier.ResourceConversionDiscountPercentage, "-{}%", "Conversion"}};
    for (const auto& [amount, form, title] : all)
        if (amount > 0)
            AddItemFact(*perks, nullptr, fmt::format(fmt::runtime(form), amount), Translate(title), "Shops/VipPerk");
    descriptionText->Object().SetActive(perks->Children().empty());
    descriptionText->SetText(Translate(tier.VipDescription));
}

void VipTierCellController::ShowState(bool isReached, bool isCurrent, int pointsToNext) {
    _isReached = isReached, _isCurrent = isCurrent;
    _nextTierRequirement =
        pointsToNext > 0 ? Core::FormatText(Translate("{0} Korrin to reach next tier"), pointsToNext) : "";
    UpdateCellState();
}

void VipTierCellController::UpdateCellState() {
    constexpr float Moonlit = 0.55f, GlowReach = 24;
    const bool isCurrent = _isCurrent && !NextUnlock, isLit = _isReached && !NextUnlock;
    lamp->SetColor(*Color::Parse(isLit ? "Lamp" : "Rail"));
    lamp->SetGlow(isLit ? GlowReach : 0, *Color::Parse("Shine"));
    plate->SetLine(isCurrent ? 2 : 1, *Color::Parse(isCurrent ? "Lamp" : "Rail"));
    body->SetAlpha(isLit && _isOn ? 1 : Moonlit);
    nextTierRequireText->Object().SetActive(_isOn && !_nextTierRequirement.empty());
    nextTierRequireText->SetText(_nextTierRequirement);
}

static constexpr double UnlockTime = 1.25;

void VipTierCellController::PlayUnlockAnimation() {
    constexpr float Reach = 48;
    const auto shine = [this](float part) { plate->SetGlow(Reach * part, *Color::Parse("Shine")); };
    Engine::Tween::Value(1, 0, UnlockTime, shine, &Object());
}

void VipTierCellController::ToggleTransition(bool isOn, bool animation) {
    constexpr Vector3 OffsetTransitionOn(0, -15, 0), OffsetTransitionOff(0, -30, 0);
    constexpr double Move = 0.5, FadeOut = 0.3, FadeInDelay = 0.25, FadeInAfterUnlock = 0.25;
    if (std::exchange(_isOn, isOn) == isOn) return;
    const bool isUnlocked = isOn && std::exchange(NextUnlock, false), rises = isOn && animation && !isUnlocked;
    if (isUnlocked) {
        _nextTierRequirement = "";
        PlayUnlockAnimation();
    }
    _position.Stop(), _transparency.Stop();
    const auto place = isOn ? OffsetTransitionOn : OffsetTransitionOff;
    _position = Engine::Tween::Position(body->Object(), place, animation ? Move : 0).Delay(isUnlocked ? UnlockTime : 0);
    if (rises) _position.OnComplete([this] { UpdateCellState(); });
    else UpdateCellState();
    const double fade = isUnlocked ? FadeInAfterUnlock : isOn ? Move : FadeOut;
    _transparency = Engine::Tween::Value(
                        statContainerCanvasGroupUi->Alpha(), isOn, animation ? fade : 0,
                        [this](float alpha) { statContainerCanvasGroupUi->SetAlpha(alpha); }, &Object())
                        .Delay(isUnlocked ? UnlockTime + Move
                               : rises    ? FadeInDelay
                                          : 0);
}

// ---- The screen ----

void VipProgressMenuPanel::ShowVipProgressMenuPanel(int fromPoint, int toPoint) {
    if (auto* const screen = TenvoEngine::GameSceneController::CurrentUIController())
        screen->OpenMenuPanel<VipProgressMenuPanel>(
            [=](VipProgressMenuPanel& panel) { panel.UpdateProgressWithUserPoint(fromPoint, toPoint); }, true);
}

// How far the points are, counted in tiers.
static float PlaceOf(const std::vector<const VipDesign*>& tiers, int points) {
    const auto next = std::ranges::upper_bound(tiers, points, {}, &VipDesign::MinPurchasePoints);
    const auto place = static_cast<float>(next - tiers.begin()) - 1;
    if (next == tiers.begin() || next == tiers.end()) return std::max(place, 0.0f);
    const int from = (*std::prev(next))->MinPurchasePoints;
    return place + static_cast<float>(points - from) / static_cast<float>((*next)->MinPurchasePoints - from);
}

void VipProgressMenuPanel::ShowTiers(int points) {
    const auto reached = static_cast<size_t>(PlaceOf(_tiers, points));
    for (size_t i = 0; i < _cells.size(); ++i) {
        const bool tellsNext = i == reached && i + 1 < _tiers.size();
        _cells[i]->ShowState(i <= reached, i == reached, tellsNext ? _tiers[i + 1]->MinPurchasePoints - points : 0);
    }
}

// Three of them, or fewer where they would be too narrow to be read.
void VipProgressMenuPanel::FitCards() {
    constexpr float Least = 352;
    auto& grid = *tierView->Content->Get<Engine::GridLayout>();
    const float width = std::min(std::max((_view.x - 2 * grid.Spacing.x) / 3, Least), _view.x);
    grid.CellSize = {width, _view.y};
    grid.Padding.Left = grid.Padding.Right = (_view.x - width) / 2;
    grid.Refresh();
    Engine::LayOut(*tierView->Content);  // it is scrolled at once
}

void VipProgressMenuPanel::LateUpdate() {
    MenuPanelFullScreen::LateUpdate();
    if (const Vector2 view = tierView->ViewSize(); std::exchange(_view, view) != view) {
        FitCards();
        tierView->ScrollToPage(_curPageIndex + 1, false, 0);
    }
}

void VipProgressMenuPanel::UpdateToggleState(bool animation) {
    for (int i = 0; const auto& cell : _cells) cell->ToggleTransition(i++ == _curPageIndex, animation);
}

Engine::Routine VipProgressMenuPanel::UpdateProgressWithUserPoint(int from, int to) {
    constexpr double Delay = 0.4, Sweep = 0.3, Scroll = 0.5;
    _tiers.assign(VipDesign::OrderedList().rbegin(), VipDesign::OrderedList().rend());
    for (const VipDesign* const tier : _tiers) {
        _cells.push_back(
            &Engine::TemplateLink("Shops/VipTier")->Instantiate<VipTierCellController>(tierView->Content.TryGet()));
        _cells.back()->UpdateUi(*tier);
    }
    const auto tierOf = [this](int points) { return static_cast<int>(PlaceOf(_tiers, points)); };
    const bool isNew = tierOf(to) != tierOf(from);
    _curPageIndex = tierOf(from);
    _cells[static_cast<size_t>(tierOf(to))]->NextUnlock = isNew;
    ShowTiers(to);
    UpdateToggleState(false);
    tierView->onPagePosStartChangeDelegate.Add([this](int page) { _curPageIndex = page; });
    tierView->OnEndDragDelegate.Add([this] { UpdateToggleState(true); });
    blockPanelUi->SetActive(isNew);
    co_await Engine::Frames(3);  // by then all have their places
    std::vector<Engine::Handle<Engine::Object>> lamps;
    for (const auto& cell : _cells) lamps.push_back(&cell->lamp->Object());
    garland->HangOn(std::move(lamps));
    garland->LightUpTo(PlaceOf(_tiers, from));
    if (from == to) co_return;

    co_await Engine::Wait(Delay);
    int tier = tierOf(from);
    const auto sweep = [&, this](float points) {
        garland->LightUpTo(PlaceOf(_tiers, static_cast<int>(points)));
        const int now = tierOf(static_cast<int>(points));
        if (now != std::exchange(tier, now) && now == tierOf(to))
            Engine::Tween::Pulse(_cells[static_cast<size_t>(now)]->lamp->Object(), 2, 0.3);
    };
    co_await Engine::Tween::Value(static_cast<float>(from), static_cast<float>(to), Sweep, sweep, &Object());
    tierView->ScrollToPage(tierOf(to) + 1, true, Scroll);
    co_await Engine::Wait(Scroll);
    blockPanelUi->SetActive(false);
}

}  // namespace Orvane2
