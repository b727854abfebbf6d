/*
 * Draws one level's node on the map and plays what the player's progress has changed there. Load
 * takes the look, the level and the parts from the template, and remembers the progress of that
 * moment in `_before`. Show takes the present progress into `_now` and holds back whatever is new;
 * OnUpdate plays the difference between the two and then makes them equal. So Show has to come
 * before OnUpdate, and may come repeatedly without losing a change. Pointer events only scale the
 * body, while OnClick leads to the level or tells why it can't be played.
 */
#include "game/map/Pillow.h"

#include <algorithm>

#include "core/audio/AudioController.h"
#include "engine/scene/Fields.h"
#include "game/assets/GameAssetsController.h"
#include "game/library/ControlLibrary.h"
#include "game/library/LocaleLibrary.h"
#include "game/map/IMapGame.h"
#include "game/map/MapScene.h"
#include "game/shared/IApp.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/Records.h"

namespace game::map {

using engine::Ease;
using engine::Vec2;

COMPONENT(DataPillow, Component, PillowTransform, Starts, NumbersRenderer, PillowRenderer)

static constexpr float CHOSEN = 1.25f;  // how much larger a node is under a finger

PillowAssets::PillowAssets() {
    const auto shared = assets::GameAssetsController::Instance()->ArtdesShared();
    UnlockedMaterial = shared->GetMaterial("pillowDefault");
    LockedMaterial = shared->GetMaterial("pillowGrayscale");
    auto sprite = [](const std::string& name) {
        return assets::GameAssetsController::Instance()->GetSpriteFromAtlasByName("pillowsAtlas", name);
    };
    SimplePillowSprite = sprite("ico_pillow_144x72");
    // Pushed from 0 to 9, as GetNumber takes the digit itself for the index.
    for (int digit = 0; digit < 10; ++digit) _digitSprites.push_back(sprite("dgt_color_" + std::to_string(digit)));
}

// ---- The player's progress

bool Pillow::IsLastUnlockedLevel() const {
    // The order is compared for usual levels only; a level of another kind is neither the last
    // unlocked nor the last completed one, whatever its pointId.
    return _libItem->IsUsual() && _libItem->pointId == IMapGame::Instance()->CurrentLevelOrder();
}
bool Pillow::IsLastPlayedLevel() const { return _libItem->id == IMapGame::Instance()->LastPlayedLevelId(); }

engine::Vec2 Pillow::Middle() const {
    constexpr float WithCat = 0.3f;  // so its ears aren't below the counters of a long phone that lies
    return Place() + engine::Vec2{0, IsLastUnlockedLevel() ? WithCat : 0};
}

// With the current order at 12, level 12 is the last unlocked one and level 11 the last completed.
// The last played one is found by id, so it can be either of them, or one far behind.
Pillow::Progress Pillow::CurrentProgress() const {
    return {IsLastUnlockedLevel(),
            _libItem->IsUsual() && _libItem->pointId + 1 == IMapGame::Instance()->CurrentLevelOrder(),
            IsLastPlayedLevel()};
}

// ---- The look

void Pillow::Load(std::shared_ptr<const PillowAssets> assets, library::Row<library::LevelLibItem> level) {
    _assets = std::move(assets);
    _libItem = std::move(level);
    _data = object.Get<DataPillow>();
    // The template's own size times the setting: 1.2 and 0.5 give 0.6. The product is written back
    // to the same transform, so a second Load on this object would multiply it once more. All
    // later scaling of the body starts from `_scale`.
    _scale = _data->PillowTransform->transform.Scale().x * library::ControlLibrary::Instance()->Client()->pillowScale;
    _data->PillowTransform->transform.SetScale({_scale, _scale, 1});
    // Progress made before the node was loaded counts as seen, so only what changes afterwards is
    // played.
    _before = CurrentProgress();
    _data->PillowRenderer->SetSprite(_assets->SimplePillowSprite);
    ShowNumber();
}

void Pillow::ShowNumber() {
    // Where the digits of a number of that length stand: on a slight arc.
    static const std::vector<Vec2> places[] = {
        {},
        {{0.35f, 0.1f}},
        {{0.225f, 0.1f}, {0.46f, 0.1f}},
        {{0.12f, 0.1f}, {0.35f, 0.112f}, {0.58f, 0.1f}},
        {{0.018f, 0.089f}, {0.239f, 0.112f}, {0.477f, 0.106f}, {0.709f, 0.089f}}};
    // For level 57 the first two renderers stay active, with the 5 at x 0.225 and the 7 at x 0.46,
    // and the others are switched off. The table ends at four digits, and the check of the length
    // keeps a longer number from reading past it. Each digit keeps its own z.
    const std::string text = std::to_string(_libItem->pointId);
    for (size_t i = 0; i < _data->NumbersRenderer.size(); ++i) {
        engine::SpriteRenderer& digit = *_data->NumbersRenderer[i];
        digit.object.SetActive(i < text.size());
        if (i >= text.size() || text.size() >= std::size(places)) continue;
        digit.SetSprite(_assets->GetNumber(text[i]));
        const Vec2 place = places[text.size()][i];
        digit.object.transform.SetPosition({place.x, place.y, digit.object.transform.Position().z});
    }
}

void Pillow::SetMaterial(const engine::Material& material) {
    for (auto* renderer : _data->PillowTransform->GetAllInChildren<engine::SpriteRenderer>())
        renderer->SetMaterial(material);
}

// What has changed since the last time waits for OnUpdate.
void Pillow::Show() {
    _now = CurrentProgress();
    const bool hasNewStars =
        (_now.isLastCompleted && !_before.isLastCompleted) || (_now.isLastPlayed && !_before.isLastPlayed);
    // When new stars are due their scales are left alone, because PlayStars recognises a star that
    // has yet to land by a scale other than 1.
    if (!hasNewStars) ShowStars();
    // A node that has just been unlocked stays grey here, although it may be available already;
    // PlayUnlocking gives it its colours.
    if (_now.isLastUnlocked && !_before.isLastUnlocked)
        SetMaterial(*_assets->LockedMaterial);
    else
        SetMaterial(IMapGame::Instance()->IsAvailable(*_libItem) ? *_assets->UnlockedMaterial
                                                                 : *_assets->LockedMaterial);
}

// Another game's document may tell of more than there are.
size_t Pillow::CountStars() const {
    // With three stars in the template, 5 becomes 3 and -1 becomes 0. The negative value has to go
    // before the cast, which would turn it into a huge size.
    const int count = IMapGame::Instance()->GetStars(*_libItem);
    return std::min(static_cast<size_t>(std::max(0, count)), _data->Starts.size());
}

void Pillow::ShowStars() {
    // Only the first CountStars() stars are touched; those beyond keep the scale they have.
    const float scale = _libItem->pointId < IMapGame::Instance()->RawCurrentLevelOrder() ? 1 : 0;
    for (size_t i = 0; i < CountStars(); ++i) _data->Starts[i]->transform.SetScale({scale, scale, 1});
}

void Pillow::OnUpdate() {
    PlayStars();
    if (_now.isLastUnlocked && !_before.isLastUnlocked) PlayUnlocking();
    // Last, since both animations above still compare with the old progress.
    _before = _now;
}

// Lets the stars that aren't at full size land one after another while the body swells, then asks
// for the comics. Stars from an earlier win are passed over, but the delay goes by the star's
// index: going from one star to three, the second starts after 0.27 s and the third after 0.54 s.
void Pillow::PlayStars() {
    int landing = 0;
    for (size_t i = 0; i < CountStars(); ++i) {
        engine::Object& star = *_data->Starts[i];
        if (star.transform.Scale().x == 1) continue;
        ++landing;
        ScaleTo(star, 1, 0.35f).SetEase(Ease::OutBack, 4).SetDelay(static_cast<float>(i) * 0.27f);
    }
    // Without a landing star there is no pulse, and the comics aren't asked for from here.
    if (landing == 0) return;
    IMapGame::Instance()->SetComicsShowed(true);
    // A node that was the last completed one before has got its new stars by being played again,
    // and no comics are expected for that.
    if (!_before.isLastCompleted) MapScene::Instance()->Comics().Expect(*_libItem);
    engine::Object& body = *_data->PillowTransform;
    engine::Sequence pulse;
    pulse.Append(ScaleTo(body, _scale * CHOSEN, 0.35f));
    // The body stays large for 0.3 s per landing star. With three it shrinks from 0.35 + 0.9 =
    // 1.25 s on, after the last star has landed at 0.54 + 0.35 = 0.89 s.
    pulse.AppendInterval(static_cast<float>(landing) * 0.3f);
    pulse.Append(ScaleTo(body, _scale, 0.35f).SetEase(Ease::OutBack, 3));
    pulse.SetOwner(this).OnComplete([] { MapScene::Instance()->Comics().TryShowComics(); });
}

// From grey to its colours.
void Pillow::PlayUnlocking() {
    core::AudioController::PlayClip(*this, "new_level", 1, false, core::AudioController::EType::Sound);
    // An earlier fade would go on setting materials against the new one.
    _unlocking.Kill();
    _unlocking = engine::Animate(2,
                                 [this](float part) {
                                     // A copy, because the locked material is shared by all nodes.
                                     // Its amount falls evenly over two seconds, to half after
                                     // one; at the end the shared unlocked material takes its
                                     // place.
                                     engine::Material fading = *_assets->LockedMaterial;
                                     fading.amount *= 1 - part;
                                     SetMaterial(part < 1 ? fading : *_assets->UnlockedMaterial);
                                 })
                     .SetEase(Ease::Linear)
                     .SetOwner(this);
}

// ---- Touches

void Pillow::ScaleBodyTo(float scale, float seconds) {
    // Enter, exit and click may follow each other within 0.12 s, so the running tween is stopped
    // before the next begins. The argument is relative to the size at rest: 1 leads back to
    // `_scale`.
    _clickTween.Kill();
    _clickTween = ScaleTo(*_data->PillowTransform, _scale * scale, seconds);
}

void Pillow::OnPointerEnter(const engine::PointerEvent&) { ScaleBodyTo(CHOSEN, 0.12f); }
void Pillow::OnPointerExit(const engine::PointerEvent&) { ScaleBodyTo(1, 0.12f); }

void Pillow::OnPointerClick(const engine::PointerEvent& event) {
    ScaleBodyTo(1, 0.12f);
    MapClickableItem::OnPointerClick(event);
}

// With the current order at 12, a click on level 11 is recorded as already passed and one on 12 as
// the next level. A higher pointId leaves no record.
static void RecordClick(const library::LevelLibItem& level) {
    using services::GameAnalyticsController;
    const int current = IMapGame::Instance()->CurrentLevelOrder();
    const services::MetaValues opened{.status = "open", .id = static_cast<uint32_t>(level.id)};
    if (level.pointId < current) GameAnalyticsController::LogEvent(services::AlreadyPassedLevelMetaData(opened));
    if (level.pointId == current) GameAnalyticsController::LogEvent(services::NextLevelPillowMetaData(opened));
}

// Being locked is checked first, so a locked level shows its text at the node even when its file
// is out of reach. OnClickEvent follows the locked text as well as the attempt to play, but not
// the internet alert, which returns early.
void Pillow::OnClick() {
    IMapGame& game = *IMapGame::Instance();
    if (!game.IsAvailable(*_libItem)) {
        const auto& locale = library::LocaleLibrary::Instance()->Locale();
        game.ShowTextPopup(locale->popus.lockedLevel, MapScene::Instance()->MainCamera().WorldToScreen(Place()));
    } else if (!MapScene::IsInReach(*_libItem)) {
        return game.OpenInternetAlert({});
    } else {
        shared::IApp::Instance()->TryPlayCertainLevel({.levelId = _libItem->id, .from = shared::OpenFrom::FromPillow});
        RecordClick(*_libItem);
    }
    OnClickEvent();
}

}  // namespace game::map
