/*
 * Decides which library of tables the game goes on with, before the start continues.
 * TryCheckAbTest first settles whether a change may be looked for at all, then the candidates are
 * gathered in _infos, which works as a stack: the safest fallback lies at the bottom, the most
 * wanted on top. TryUpdateGameLibrary tries the top one, and each failure pops it, until one is
 * taken or the stack is empty and the installed library is checked instead. The steps hand over
 * through callbacks, and the caller's continuation waits in _onDone until one of these paths ends.
 */
#include "game/host/LibrarySwitch.h"

#include "core/device/OperatingSystem.h"
#include "core/log/Debug.h"
#include "core/util/InternetChecker.h"
#include "game/assets/GameAssetsController.h"
#include "game/player/document/PlayerData.h"
#include "game/server/StaticContentUtil.h"
#include "game/shared/Dialogs.h"
#include "services/native/Omnidesk.h"

namespace game::host {

using assets::GameAssetsController;
using server::RequestController, server::RequestResult;
using Test = server::InitConnectionResponse::AbTestingItemData;

// ---- Whether

void LibrarySwitch::TryCheckAbTest(core::Action onDone) {
    // Offline or without a session there is no answer to choose from, so the caller goes on with
    // what is installed. This must stay ahead of the move below: after it onDone is empty and only
    // _onDone may be called.
    if (!core::InternetChecker::IsConnectionAvailable() || !_session.IsInited()) return onDone();
    const auto& control = _session.InitResponseControl();
    _onDone = std::move(onDone);
    if (CheckClientNeedUpdateForAb(control.libraryUpdateVersionV2)) return ShowLibraryNeedUpdateConfirmWindow();
    // A soft update demand shows no window here, it only skips the switch. Past this line
    // abTesting is known to be set, and the functions that dereference it further down rely on
    // that.
    if (CheckClientNeedUpdateForAb(control.softLibraryUpdateVersionV2) || !_session.Answer().abTesting)
        return _onDone();
    GetLibrarySwitchInfos([this] { TryUpdateGameLibrary(true); });
}

bool LibrarySwitch::CheckClientNeedUpdateForAb(const std::string& libraryUpdateVersion) const {
    if (libraryUpdateVersion.empty()) return false;
    const std::string version = core::OperatingSystem::Info().GameVersion();
    logs::Info("checking client version for AB. clientVersion: {} / needVersion: {}", version, libraryUpdateVersion);
    // Only a client older than the demand counts: equal or newer gives false. Versions that can't
    // be compared become 0, equal, so they never hold the player up.
    return player::CompareAppVersions(version, libraryUpdateVersion).value_or(0) < 0;
}

void LibrarySwitch::ShowLibraryNeedUpdateConfirmWindow() {
    const auto& texts = _session.InitResponseControl().window.libraryUpdate;
    // The refusing button's text comes first, but the handlers go the other way round: the first
    // belongs to the accepting button, the second to the refusing one. The other windows here
    // follow the same order.
    shared::Dialogs::Instance()->OpenLibraryUpdateWindow(
        texts.title, texts.description, texts.cancelBtn, texts.okBtn,
        While(this, [this] { _session.RedirectToMarketAndQuitApplication(); }), While(this, [this] { _onDone(); }));
}

// ---- Which

void LibrarySwitch::GetLibrarySwitchInfos(core::Action onDone) {
    const auto& libraries = _session.Answer().libraryList;  // the main ones, the player's, those a developer wants
    const LibraryMode mode = _player.GetCurrentLibraryMode();
    // One who leaves gets the main library as the bottom entry. One who stays keeps his own
    // library under his present mode, so that a later success writes the same mode back.
    const bool leaves = (mode == LibraryMode::Hack && TestNeedExitFromCurrentHack()) ||
                        (mode == LibraryMode::Ab && TestNeedExitFromCurrentAb());
    if (leaves)
        Add({"", libraries[0].url});
    else if (mode == LibraryMode::Ab)
        Add({_player.GetCurrentLibver(), libraries[1].url, mode, _player.GetData().abTestData.id,
             _player.GetData().abTestData.track});
    else
        Add({_player.GetCurrentLibver(), libraries[1].url, mode});

    // This runs after a possible test was added, so the wanted library ends on top. Example: a
    // player in Hack with "a" who wants "b" leaves, the stack becomes main, perhaps a test, then
    // "b". If "b" is refused, the test is tried next, then main.
    auto addWanted = [this, onDone = std::move(onDone)] {
        const auto& wanted = _session.wantedLibver;
        if (_infos.back().mode != LibraryMode::Hack && wanted && !wanted->empty())
            Add({*wanted, _session.Answer().libraryList[2].url, LibraryMode::Hack});
        onDone();
    };
    _infos.back().mode == LibraryMode::Main ? TestNeedEnterToAb(addWanted) : addWanted();
}

void LibrarySwitch::Add(const LibrarySwitchInfo& info) {
    logs::Info("library candidate: libver={} url={} mode={} abId={} abTrack={}", info.libver, info.url,
               static_cast<int>(info.mode), info.abId, info.abTrack);
    _infos.push_back(info);
}

bool LibrarySwitch::TestNeedExitFromCurrentHack() const {
    const auto& wanted = _session.wantedLibver;
    // No wish at all keeps the present library, while an empty one is a wish to go back to the
    // main library.
    return wanted && (wanted->empty() || *wanted != _player.GetCurrentLibver());
}

// No targeting fits everybody, but a test that names nobody who has to leave would be left by all.
static bool HasToLeave(const player::Player& player, const Test& test) {
    return !test.exitTargeting.empty() && player.CheckTargeting(test.exitTargeting);
}

bool LibrarySwitch::TestNeedExitFromCurrentAb() const {
    const auto& tests = *_session.Answer().abTesting;
    // A test that has vanished from the list is left too. One that is merely no longer available
    // isn't: that flag closes it to newcomers only.
    const auto test = std::ranges::find(tests, _player.GetData().abTestData.id, &Test::id);
    return test == tests.end() || HasToLeave(_player, *test);
}

void LibrarySwitch::TestNeedEnterToAb(core::Action onDone) {
    std::vector<int> fitting;
    for (const Test& test : *_session.Answer().abTesting)
        if (test.available && _player.CheckTargeting(test.targeting) && !HasToLeave(_player, test))
            fitting.push_back(test.id);
    if (fitting.empty() || RequestController::IsExistsFatalError) return onDone();
    server::AbStartRequest::Send(fitting, "", _player.GetData().sessionId)
        ->Tell(this, [this, onDone = std::move(onDone)](const RequestResult<server::AbStartV2Response>& result) {
            const auto& [abId, abTrack, library] = result.data;
            if (result.error) core::Debug::LogError("AbStart request error: {}", result.error->Message);
            // The id decides, not the error: 0 means that no test was given. A failed request is
            // only logged, and the chain goes on with the candidates already there.
            if (abId != 0) {
                logs::Info("# ab.start request success: abId={}", abId);
                Add({library.version, library.url, LibraryMode::Ab, abId, abTrack});
            }
            onDone();
        });
}

// ---- One after the other

// Null for one that the game couldn't run with.
static library::Document ReadDocument(const std::string& text) {
    constexpr std::array MainBundles{GameAssetsController::ARTDES_SHARED_BUNDLE_ID,
                                     GameAssetsController::AUDIO_SHARED_BUNDLE_ID,
                                     GameAssetsController::MAIN_M3_BUNDLE_ID, GameAssetsController::MAIN_UI_BUNDLE_ID,
                                     GameAssetsController::FONTS_EU_BUNDLE_ID};
    auto document = std::make_shared<library::LibrariesData>();
    try {
        FromJson(text, *document);
    } catch (const JsonError& failure) {
        logs::Error("failed to parse libraries data from text: {}", failure.what());
        return nullptr;
    }
    const bool hasMainBundles = std::ranges::all_of(MainBundles, [&](const char* name) {
        // Each main bundle must be listed exactly once: a missing one and a doubled one both
        // refuse the document.
        return std::ranges::count(document->bundle, name, &shared::BundleLibItem::title) == 1;
    });
    if (hasMainBundles && library::LibraryList::Instance()->IsDataValid(*document)) return document;
    logs::Error("downloaded lib data is not valid! version: {}, checksum: {}.", document->version, document->checksum);
    return nullptr;
}

void LibrarySwitch::TryUpdateGameLibrary(bool isFirstTry) {
    if (_infos.empty()) return CheckCurrentGameLibrary();
    TryUpdateGameLibraryFromInfo(_infos.back(), [this, isFirstTry](Outcome outcome) { OnTried(outcome, isFirstTry); });
}

void LibrarySwitch::OnTried(Outcome outcome, bool isFirstTry) {
    const LibrarySwitchInfo info = _infos.back();
    switch (outcome) {
        case Outcome::New:
        case Outcome::Same:
            // The mode is stored only once the library is taken, so the player's record doesn't
            // name one that failed. New has had its content checked already, Same hasn't and still
            // goes through the check of the installed one.
            _player.SetLibraryMode(info.mode, info.libver, info.abId, info.abTrack);
            return outcome == Outcome::New ? _onDone() : CheckCurrentGameLibrary();
        case Outcome::Unreachable:
            // Only the first try asks the player. With main and a test stacked and no connection,
            // the test brings up the window; after "later" it is popped, main fails silently, and
            // the installed library is checked.
            if (isFirstTry) return ShowRetryOrIgnoreDialog();
            [[fallthrough]];
        case Outcome::Refused: _infos.pop_back(); return TryUpdateGameLibrary(false);
    }
}

void LibrarySwitch::ShowRetryOrIgnoreDialog() {
    const auto& texts = _session.InitResponseControl().window.libraryError;
    shared::Dialogs::Instance()->OpenLibraryUpdateWindow(texts.title, texts.description, texts.tryLater, texts.retry,
                                                         While(this, [this] { TryUpdateGameLibrary(true); }),
                                                         While(this, [this] {
                                                             _infos.pop_back();
                                                             TryUpdateGameLibrary(false);
                                                         }));
}

// info refers to an entry of _infos that onDone may pop, so it must not be used after that call.
// The download outlasts this function and therefore takes its own copy of the url.
void LibrarySwitch::TryUpdateGameLibraryFromInfo(const LibrarySwitchInfo& info, std::function<void(Outcome)> onDone) {
    constexpr float LongestDownload = 60;
    logs::Info("trying library {}", info.url);
    if (info.url.empty()) return onDone(Outcome::Refused);
    if (info.url == _libraries.CurrentUrl()) {
        _libraries.ChangeStatus(_libraries.CurrentSource(), true);
        return onDone(Outcome::Same);
    }
    // Asked only after the comparison with the current url, so a library already in use stays in
    // use even while new ones rest.
    if (!_trial.IsAllowed()) {
        logs::Warning("library: new tables rest, two starts with such have failed today");
        return onDone(Outcome::Refused);
    }
    _download = server::StaticContentUtil::LoadTextAsync(
        info.url, LongestDownload, [this, url = info.url, onDone = std::move(onDone)](const auto& text) {
            if (!text) return onDone(Outcome::Unreachable);
            const library::Document document = ReadDocument(*text);
            if (!document) return onDone(Outcome::Refused);
            // The tables are applied only when their content is there; until then the old ones
            // stay in force. Missing content counts as Unreachable, which on a first try lets the
            // player retry.
            content.Check(document, true, [=, this](bool isThere) {
                if (isThere) ApplyNewLibrariesData(document, url);
                onDone(isThere ? Outcome::New : Outcome::Unreachable);
            });
        });
}

void LibrarySwitch::ApplyNewLibrariesData(const library::Document& document, const std::string& url) {
    // The trial begins before the tables change, so that trouble from the change onwards already
    // falls within it.
    _trial.Begin();
    _libraries.SetData(document, true, url, library::LibrarySource::Server, true);
    _session.SetStaticUrl(document->control.client.staticUrl);
    _hasSwitched = true;
}

// ---- What is installed

void LibrarySwitch::CheckCurrentGameLibrary() {
    // Here the installed tables are checked, not a candidate. If their content is missing, _onDone
    // isn't called: the window's retry comes back here, and only a successful check lets the start
    // continue.
    content.Check(_libraries.CurrentData(), false, [this](bool isThere) {
        if (isThere) return _onDone();
        logs::Error("# current lib bundles check and update failed!");
        ShowLibraryErrorWindow();
    });
}

// Who has asked for help comes back to it.
void LibrarySwitch::ShowLibraryErrorWindow() {
    const auto& texts = _session.InitResponseControl().window.libraryError;
    shared::Dialogs::Instance()->OpenLibraryUpdateWindow(
        texts.title, texts.description, texts.support, texts.retry, While(this, [this] { CheckCurrentGameLibrary(); }),
        While(this, [this] {
            services::TWSupportHelper::OpenSupportWebView(_player.Settings().Locale(), _player.Settings().Id());
            ShowLibraryErrorWindow();
        }));
}

}  // namespace game::host
