#pragma once
#include "game/player/document/PlayerData.h"

namespace game::player {

class SettingsController;

// Players of the two earlier games keep what they had: each conversion gives a new document.
PlayerData ConverOldWebData(const WebPlayerOldData& oldData, const std::string& nickName);
void SetOldWebSettings(const WebPlayerOldData::Settings& oldSettings, SettingsController& settings);
PlayerData ConvertOldMobileData(const std::string& oldData);  // throws JsonError for a text that is no such document

}  // namespace game::player
