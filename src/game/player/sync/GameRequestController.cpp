/*
 * Puts a greeting and then an authorisation in front of the other server requests, and runs the
 * same two as steps of the game's start. Callers that come while one is under way queue up in its
 * Step and are let go together, whether it worked or not. The greeting fills _authData and
 * _answer, which the version check and the market link need later. The authorisation fills the
 * settings and rewards and hands the server's copy of the document to SyncManager. Without a
 * greeting the authorisation is passed over.
 */
#include "game/player/sync/GameRequestController.h"

#include "base/Text.h"
#include "core/device/OperatingSystem.h"
#include "core/log/Debug.h"
#include "core/process/CompositeProcess.h"
#include "core/util/InternetChecker.h"
#include "core/util/TimeUtil.h"
#include "engine/device/Outside.h"
#include "engine/motion/Frame.h"
#include "game/player/Player.h"
#include "game/player/document/PlayerData.h"
#include "game/shared/Dialogs.h"

namespace game::player {

using server::BaseRequest, server::RequestResult;

static void QuitApplication() { engine::Frame::Instance().input.Feed({engine::InputEvent::Kind::Quit}); }

// Every address carries it as it is.
static bool IsUsable(const std::string& part) {
    constexpr size_t Longest = 1000;
    // Lets through '!' to '~' but for the four listed characters, so spaces, control characters
    // and all bytes beyond ASCII fail: "en_US" passes, "a&b" doesn't.
    return !part.empty() && part.size() <= Longest && std::ranges::all_of(part, [](const char c) {
        return c > ' ' && c <= '~' && std::string_view("\"&#\\").find(c) == std::string_view::npos;
    });
}

// _isNewUser is settled here and stays, even when the greeting brings an id: such a player counts
// as authorised as soon as the greeting is done.
GameRequestController::GameRequestController(Player& player, SyncManager& sync, const std::string& host)
    : RequestController({.project = PROJECT_NAME,
                         .serverKey = SERVER_KEY,
                         .platformId = player.PlayerId(),
                         .platform = core::OperatingSystem::Info().ExternalPlatformName(),
                         .apiUrl = host,
                         .locale = IsUsable(player.Settings().Locale()) ? player.Settings().Locale() : "",
                         .platformName = player.Settings().SocialId().empty() ? "" : SOCIAL_PLATFORM,
                         .mobileId = player.Settings().MobileId()}),
      _player(player),
      _sync(sync),
      _isNewUser(player.PlayerId().empty()) {
    _sessionError =
        OnSessionError.Add([] { shared::Dialogs::Instance()->OpenSessionErrorWindow([] { QuitApplication(); }); });
}

// ---- Who has to wait

bool GameRequestController::Step::Join(core::Action onDone) {
    // Added before counting, so the caller that finds the list empty sees a size of 1.
    waiting.push_back(std::move(onDone));
    return waiting.size() == 1;
}

// The result is set first, so that the callbacks see it. The list is emptied before they run: one
// that calls Join again after a failure starts a new list, and with it a new try.
void GameRequestController::Step::End(bool done) {
    isDone = done;
    for (auto& onDone : std::exchange(waiting, {})) onDone();
}

static bool CanAsk() {
    return core::InternetChecker::IsConnectionAvailable() && !server::RequestController::IsExistsFatalError;
}

void GameRequestController::PerformSend(const BaseRequest& request, core::Action onDone) {
    const std::string& method = request.Method();
    // These go straight out. A greeting or an authorisation that waited here would join the very
    // step that only its own answer can end.
    const bool isPartOfIt = method == server::PingRequest::method || method == server::InitConnectionRequest::method ||
                            method == AuthorizeRequest::method;
    if (isPartOfIt || !CanAsk()) return onDone();
    TrySendInitRequest(While(this, [this, onDone = std::move(onDone)] { TrySendAuthorizeRequest(onDone); }));
}

// ---- The greeting

// What the game can't go on without; nothing if all of it is there.
static std::string_view WhatLacks(const GameRequestController::InitResponse& answer) {
    const auto& game = answer.game;
    if (!IsUsable(game.apiUrl)) return "game.apiUrl";
    if (!game.pid.empty() && !IsUsable(game.pid)) return "game.pid";
    if (!IsUsable(game.authvars.platformId)) return "game.authvars.platformId";
    // Three were asked for, and LogLibraries reads the first three without checking.
    return answer.libraryList.size() < 3 ? "libraryList with an entry for each that was asked for" : "";
}

void GameRequestController::TrySendInitRequest(core::Action onDone) {
    if (_greeting.isDone || !CanAsk()) return onDone();
    if (!_greeting.Join(std::move(onDone))) return;
    // A missing wantedLibver still takes its place, so there are always three entries, and the
    // answer's list is read in the same order: main, current, next.
    const std::vector<std::string> libvers{"", _player.GetCurrentLibver(), wantedLibver.value_or("")};
    logs::Info("initV2 asks for libraries: \"{}\"", text::Join(libvers, "\", \""));
    server::InitConnectionRequest::Send("", libvers, _player.GetData().sessionId)
        ->Tell(this, [this](const RequestResult<InitResponse>& result) {
            const std::string_view missing = WhatLacks(result.data);
            if (result.error)
                core::Debug::LogError("Init request error: {}", result.error->Message);
            else if (!missing.empty())
                core::Debug::LogError("The server's greeting lacks a usable {}", missing);
            else
                OnGreeted(result.data, static_cast<int64_t>(result.system.time));
            // Comes after OnGreeted, so that whoever has waited finds _authData and _answer
            // filled.
            _greeting.End(missing.empty());
        });
}

static void LogLibraries(const GameRequestController::InitResponse& answer) {
    const auto& libraries = answer.libraryList;
    logs::Info("libraries: main={} current={} next={}", libraries[0].url, libraries[1].url, libraries[2].url);
    if (!answer.abTesting) return;
    for (const auto& test : *answer.abTesting) {
        std::string versions;
        for (const auto& [version, overrideVersion, url] : test.library)
            versions += fmt::format(", version={} overrideVersion={} url={}", version, overrideVersion, url);
        logs::Info("AB test: available={}{}", test.available, versions);
    }
}

// Others know the player by it: an answer that lacks it changes nothing.
static void LearnId(SettingsController& settings, uint32_t id) {
    if (id != 0) settings.SetId(id);
}

void GameRequestController::OnGreeted(const InitResponse& answer, int64_t serverTime) {
    constexpr int64_t MillisecondsPerDay = int64_t{core::TimeUtil::SECONDS_PER_DAY} * 1000;
    _authData.apiUrl = answer.game.apiUrl;
    _authData.staticUrl = answer.game.staticUrl;
    _authData.pid = answer.game.pid;
    _authData.platformId = answer.game.authvars.platformId;
    if (IsUsable(answer.game.authvars.locale)) _authData.locale = answer.game.authvars.locale;
    LearnId(_player.Settings(), answer.game.userId);
    PlayerData& data = _player.GetData();
    // Without both times there is nothing to count from, and lastTimeSeen stays as it is.
    if (data.lastTimeSeen > 0 && serverTime > 0) {
        // Whole stretches of 24 hours, not calendar days: 200,000,000 ms over 86,400,000 gives 2.
        // The rest is dropped, as the next count starts from this greeting.
        data.daysGone = Within32Bits((serverTime - data.lastTimeSeen) / MillisecondsPerDay);
        data.lastTimeSeen = serverTime;
    }
    // With neither a mobile id nor a social platform, the id that the server has just given
    // becomes the mobile id. It is never empty, since WhatLacks has checked it, so later greetings
    // pass this by.
    if (_player.Settings().MobileId().empty() && _authData.platformName.empty()) {
        _player.Settings().SetMobileId(_authData.platformId);
        data.registerStamp = core::TimeUtil::GetTimestampInMilliseconds();
        _player.SaveData();
    }
    _answer = answer;
    LogLibraries(answer);
}

// ---- The player

void GameRequestController::TrySendAuthorizeRequest(core::Action onDone) {
    // New players leave here once greeted, as IsAuthorized already holds for them. After a failed
    // greeting the caller goes on without authorisation.
    if (IsAuthorized() || !IsInited() || !CanAsk()) return onDone();
    if (!_authorisation.Join(std::move(onDone))) return;
    TellFresh<AuthorizeRequest>(AuthorizeRequest::Send(), this, [this](const RequestResult<AuthorizeResponse>& result) {
        if (result.error) core::Debug::LogError("Authorize request error: {}", result.error->Message);
        if (!result.error && !result.data.user.game) core::Debug::LogError("The answer to authorize lacks user.game");
        if (!result.data.user.game) return _authorisation.End(false);
        // Merge may call Sync, whose request comes through PerformSend. Were the step still open,
        // that request would join it and wait for End, which itself waits for Merge. Those who
        // joined earlier stay queued until Merge calls back.
        _authorisation.isDone = true;  // what the merge sends doesn't wait for its end
        OnAuthorized(result.data);
        _sync.Merge(*result.data.user.game, While(this, [this] { _authorisation.End(true); }));
    });
}

// Needs answer.user.game to be there; the caller has checked it.
void GameRequestController::OnAuthorized(const AuthorizeResponse& answer) {
    SettingsController& settings = _player.Settings();
    LearnId(settings, answer.user.game->_id);
    settings.Country = answer.user.geoIp.country;
    settings.RegisterStamp = answer.user.creation.value_or(0);
    // Replaced, not added to, so a second authorisation doesn't list the same rewards twice.
    rewards.clear();
    for (const auto& gift : answer.rewards)
        if (gift) rewards.push_back(*gift);
    // Told last, so that listeners find the settings and rewards of this answer; the document
    // isn't merged yet.
    OnUserType(answer.user.type);
}

// ---- At the start

std::shared_ptr<core::Process> GameRequestController::InitProcess() {
    // Ends after a failed greeting too, since onDone is called either way: the start isn't held up
    // offline.
    return core::ProcessFactory::FromAsyncAction([this](core::Action done) { TrySendInitRequest(done); });
}

std::shared_ptr<core::Process> GameRequestController::InitContinueProcess(
    std::function<void(core::Action)> chooseLibrary) {
    auto process = std::make_shared<core::SerialProcess>();
    // Comes before the authorisation: when the check fails, done is never called, and the serial
    // process doesn't reach the steps below.
    process->AddAsyncAction([this](core::Action done) {
        if (CheckAppVersion()) done();
    });
    process->AddAsyncAction([this](core::Action done) { TrySendAuthorizeRequest(done); });
    if (chooseLibrary) process->AddAsyncAction(std::move(chooseLibrary));
    // Where the greeting has failed, nothing of the start waits for another one: the game greets again from the map.
    if (_isNewUser) process->AddAsyncAction([this](core::Action done) { IsInited() ? _sync.Sync(done) : done(); });
    return process;
}

bool GameRequestController::CheckAppVersion() const {
    const auto& control = _answer.initControl;
    // Versions that can't be compared count as equal, so a malformed one doesn't lock the player
    // out.
    if (CompareAppVersions(core::OperatingSystem::Info().GameVersion(), control.appVersionV2).value_or(0) >= 0)
        return true;
    const auto& texts = control.window.appVersion;
    shared::Dialogs::Instance()->OpenAppVersionErrorWindow(
        texts.title, texts.description, texts.okBtn, While(this, [this] { RedirectToMarketAndQuitApplication(); }));
    return false;
}

void GameRequestController::RedirectToMarketAndQuitApplication() const {
    engine::Outside::Instance()->webView->Open(_answer.initControl.marketUrl);
    QuitApplication();
}

// Compares part by part as numbers: "1.9" against "1.10" gives -1, where a comparison as text
// would say the opposite. "1.2" and "1.2.0" differ in length and give nothing.
std::optional<int> CompareAppVersions(std::string_view a, std::string_view b) {
    const auto left = text::Split(a, '.'), right = text::Split(b, '.');
    if (left.size() != right.size()) return {};
    int difference = 0;
    for (size_t i = 0; i < left.size(); ++i) {
        const auto l = text::ToNumber<int>(left[i]), r = text::ToNumber<int>(right[i]);
        if (!l || !r) return {};
        // The first difference decides, but the loop goes on, so that a later part that is no
        // number still gives nothing: "2.0.x" against "1.0.0" isn't 1.
        if (difference == 0) difference = *l < *r ? -1 : *l > *r;
    }
    return difference;
}

}  // namespace game::player
