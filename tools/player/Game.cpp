#include "player/Game.h"

#include "Places.h"
#include "base/File.h"
#include "core/log/Debug.h"
#include "core/process/Process.h"
#include "core/util/TimeUtil.h"
#include "engine/Random.h"
#include "engine/device/Gzip.h"
#include "game/library/LibrariesData.h"
#include "game/meta/Areas.h"
#include "game/player/document/PlayerData.h"
#include "services/TestServices.h"

Game::Game(const Setup& setup) : _files(setup.user), _settings(engine::Folder(setup.user)) {
    engine::World::Root().AddChild("Juggler").Add<core::Juggler>();
    core::Juggler::Execute();
    _online.Force(true);
    services::UseTestServices(_outside, {.adverts = setup.adverts}, setup.user);
    // Only there a player can be ahead of the clock. A new one isn't, and would be told what it hasn't got yet.
    core::Debug::isDebugBuild = _settings.Has(game::player::Player::PLAYER_DATA_FIELD);
    const std::string file = setup.tables.empty() ? BuildDir() + "/content/Library_en.bin" : setup.tables.string();
    std::string tables = ReadFile(file);
    try {
        if (tables.starts_with("\x1f\x8b")) tables = engine::Gunzip(tables);  // as the game has them
        _tables.LoadData(
            std::make_shared<game::library::LibrariesData>(FromJson<game::library::LibrariesData>(tables)));
    } catch (const std::exception& error) {
        throw std::runtime_error(fmt::format("{}: {}", file, error.what()));
    }

    // Time doesn't go back: the player may have waited in an earlier run.
    const int64_t changed = std::get<int64_t>(Document().Find("stamp")->value);
    const int64_t now = setup.time.value_or(core::TimeUtil::GetTimestamp());
    engine::Clock::Instance().TakeInHand(std::max(now, changed) * 1000);
    engine::random::Seed(1);
}

Json Game::Document() {
    if (_player) return json::Write(_player->GetData());
    const auto stored = _storage.LoadSecure(game::player::Player::PLAYER_DATA_FIELD).Data;
    try {
        return json::Write(FromJson<game::player::PlayerData>(stored.value_or("{}")));
    } catch (const JsonError&) {  // the game begins anew, too
        return json::Write(game::player::PlayerData());
    }
}

void Game::Start() {
    _player.reset();
    _player = std::make_unique<game::player::Player>(_storage, game::meta::MakeAreas);
    _player->CreateInitProcess()->Execute();
    _player->CreateFinalizationProcess()->Execute();
    core::Debug::isDebugBuild = true;
    RunFrame();
}

void Game::RunFrame() { _frame.Run(0); }

void Game::Wait(int64_t seconds) { _frame.Run(static_cast<float>(seconds)); }
