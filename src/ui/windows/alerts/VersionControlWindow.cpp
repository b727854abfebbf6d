/*
 * Lets the player choose between the game on this device, on the left, and the server's, on the
 * right. Load keeps a copy of the arguments and fills one item for each game. A select button
 * leads to Select, which opens a VersionAlertWindow for that game; if the player confirms there,
 * Finish logs both games, closes this window and tells the caller which one it is. If not, this
 * window stays open for another choice.
 */
#include "ui/windows/alerts/VersionControlWindow.h"

#include <fmt/core.h>

#include <chrono>

#include "base/Log.h"
#include "engine/Clock.h"
#include "engine/scene/Fields.h"
#include "ui/windows/alerts/VersionAlertWindow.h"

namespace ui {

using game::player::PlayerData;

COMPONENT(VersionControlItem, Component, _date, _level, _levelLabel, _bowsCurrency, _starsCount)
COMPONENT(VersionControlWindow, Window, _title, _descriptionLabel, _leftSelectBtn, _rightSelectBtn, _leftItem,
          _rightItem)

void VersionControlItem::Load(const std::string& date, const std::string& level, const PlayerData& data) {
    _date->SetText(date);
    _levelLabel->SetText(level);
    _level->SetText(std::to_string(data.levels.currentLevelOrder));
    _starsCount->SetText(std::to_string(data.levels.totalStars));
    _bowsCurrency->SetText(std::to_string(HardCurrencyOf(data)));
}

// As the device's clock has it.
static std::string DateOf(int64_t stamp) {
    // The offset is added before the time is cut to whole days, so the day changes at local
    // midnight. A stamp of 86399 is still 01.01.1970 in UTC; with an offset of 3600 it becomes
    // 89999, which gives 02.01.1970.
    const std::chrono::seconds local(stamp + engine::Clock::Instance().LocalOffset(stamp));
    const std::chrono::year_month_day date = std::chrono::floor<std::chrono::days>(std::chrono::sys_seconds(local));
    return fmt::format("{:02}.{:02}.{}", unsigned(date.day()), unsigned(date.month()), int(date.year()));
}

void VersionControlWindow::Load(const IWindowArgs& args) {
    // The arguments are a local variable of OpenVersionControlWindow, while Select and Finish run
    // after it has returned. They therefore work on this copy.
    _choice = std::make_shared<VersionControlWindowArgs>(dynamic_cast<const VersionControlWindowArgs&>(args));
    const auto& texts = _choice->ResponseControl.window.versionControl;
    _title->SetText(texts.title);
    _descriptionLabel->SetText(texts.description);
    for (const auto& button : {_leftSelectBtn, _rightSelectBtn}) button->SetText(texts.selectBtn);
    _leftItem->Load(texts.date + DateOf(_choice->LocalData.stamp), texts.lvlLocale, _choice->LocalData);
    // The server's game is dated by RemoteStamp, which is handed over beside the document; the
    // device's game carries its date in its own stamp.
    _rightItem->Load(texts.date + DateOf(_choice->RemoteStamp), texts.lvlLocale, _choice->RemoteData);
    Root().SetClosedByHiderClick(false);
}

void VersionControlWindow::AttachListeners() {
    listeners += _leftSelectBtn->OnClick.Add([this](auto&) { Select(true); });
    listeners += _rightSelectBtn->OnClick.Add([this](auto&) { Select(false); });
}

void VersionControlWindow::Select(bool isLocal) {
    // This window stays open beneath the question. The callback remembers which side was clicked,
    // as the other window reports no more than yes or no.
    OpenVersionAlertWindow(_choice->ResponseControl, isLocal ? _choice->LocalData : _choice->RemoteData,
                           While(this, [this, isLocal](bool isConfirmed) {
                               if (isConfirmed) Finish(isLocal);
                           }));
}

void VersionControlWindow::Finish(bool isLocal) {
    auto gameOf = [](int64_t stamp, const PlayerData& data) {
        // Braces allow no narrowing, so the 64-bit stamp and the signed currency are cast
        // explicitly to the log's 32-bit fields.
        return SyncProgressLogData::Game{static_cast<uint32_t>(stamp), data.levels.currentLevelOrder,
                                         static_cast<uint32_t>(HardCurrencyOf(data))};
    };
    // Both games are logged, not just the chosen one, so that the log also shows what was given
    // up.
    const SyncProgressLogData chosen{isLocal ? "set_local" : "set_remote",
                                     gameOf(_choice->LocalData.stamp, _choice->LocalData),
                                     gameOf(_choice->RemoteStamp, _choice->RemoteData)};
    logs::Info(" syncSelect {}", ToJson(chosen));
    // Copied before Close, so that the call below doesn't depend on the window's members. The
    // caller hears of the choice after the window has been told to close.
    const auto callback = _choice->InternalCloseCallback;
    Close();
    callback(isLocal);
}

VersionControlWindow& OpenVersionControlWindow(const game::shared::InitControlData& responseControl,
                                               const PlayerData& local, const PlayerData& remote, int64_t remoteStamp,
                                               std::function<void(bool)> callback, bool useQueue) {
    VersionControlWindow::VersionControlWindowArgs args;
    args.ResponseControl = responseControl;
    args.LocalData = local;
    args.RemoteData = remote;
    args.RemoteStamp = remoteStamp;
    args.InternalCloseCallback = std::move(callback);
    return GameWindowManager::OpenWindow<VersionControlWindow>("VersionControlWindow", args, useQueue);
}

}  // namespace ui
