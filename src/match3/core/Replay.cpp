/*
 * Converts a round's record between three forms: the Replay object, the settings of a Level, and
 * one line of text. EncodeReplay and ReadReplay must handle the same fields in the same order,
 * because the text has no field names or separators. Reading stops at the first problem by
 * throwing, and DecodeReplay turns that into an error code.
 */
#include "match3/core/Replay.h"

#include <fmt/core.h>

#include <algorithm>
#include <limits>

#include "match3/core/Level.h"
#include "match3/core/M3.h"
#include "match3/core/ReplayData.h"
#include "match3/mechs/input/InputActions.h"
#include "match3/mechs/startboost/StartBoostLevelMech.h"

namespace match3 {

namespace {

constexpr int BaseFormatVersion = 1;
constexpr int GameFormatVersion = 2;  // of the level and the start boosts, behind the actions
// The largest count that the four hexadecimal digits of WriteWord can hold.
constexpr size_t MaxActionCount = 65535;

// Carries a specific error out of the nested reading functions to DecodeReplay. Plain reading
// errors travel as ReadException and become ReadError there.
struct DecodeException {
    ReplayDecodeError error;
};

void ReadActions(ReplayDataReader& reader, Replay& replay) {
    int time = 0;
    for (int count = reader.ReadWord(); count > 0; --count) {
        const int passed = reader.ReadSmartLongInt();
        // Texts are pasted by hand: time must neither run backwards nor over.
        if (passed < 0 || time > std::numeric_limits<int>::max() - passed) throw ReplayDataReader::ReadException();
        // The text holds the time passed since the previous action, while the log holds the sum:
        // 1000, 0 and 500 in the text give 1000, 1000 and 1500.
        time += passed;
        auto action = CreateInputAction(reader.ReadSmartByte());
        // The text doesn't say how long an action's parameters are, so an unknown action can't be
        // skipped and ends the reading.
        if (!action) throw DecodeException{ReplayDecodeError::NotSupportedData};
        action->ReadParams(reader);
        replay.inputActionLogItems.push_back({time, std::move(action)});
    }
}

void ReadReplay(ReplayDataReader& reader, Replay& replay) {
    if (!reader.TryReadChar('R')) throw DecodeException{ReplayDecodeError::NotReplay};
    // Exactly three characters are taken, while EncodeReplay writes the code whole, so the code
    // has to be three characters long.
    if (reader.ReadString(3) != M3::ProjectNameCode) throw DecodeException{ReplayDecodeError::UnknownProject};
    if (reader.ReadByte() != BaseFormatVersion) throw DecodeException{ReplayDecodeError::UnknownVersion};
    replay.randomSeed = reader.ReadLongInt();
    // Eight digits can set the sign bit: FFFFFFFF is read as -1.
    if (replay.randomSeed < 0) throw ReplayDataReader::ReadException();
    ReadActions(reader, replay);
    if (reader.ReadByte() != GameFormatVersion) throw DecodeException{ReplayDecodeError::UnknownVersion};
    auto readStartBoost = [&] {
        const int id = reader.ReadHalfByte();
        // A half byte can hold up to 15, so it is checked before the cast to the enum.
        if (id > static_cast<int>(StartBoostId::LineAndBomb))
            throw DecodeException{ReplayDecodeError::NotSupportedData};
        return static_cast<StartBoostId>(id);
    };
    reader.ReadSmallCollection(replay.startBoostIds, readStartBoost);
    reader.ReadSmallCollection(replay.extraStartBoostIds, readStartBoost);
    replay.levelId = reader.ReadWord();
}

const char* NameOf(StartBoostId id) {
    constexpr const char* names[] = {"ColorBomb", "Coin", "CatBomb", "LineAndBomb"};
    const auto index = static_cast<size_t>(id);
    // An id outside the table gives "?" instead of reading past its end.
    return index < std::size(names) ? names[index] : "?";
}

}  // namespace

void Replay::ImportDataFromLevel(const Level& level) {
    randomSeed = level.RandomSeed;
    levelId = level.levelId;
    const auto* startBoosts = level.GetMech<StartBoostLevelMech>();
    startBoostIds = startBoosts->BoostIds;
    extraStartBoostIds.clear();
    // The level keeps an optional extra boost, the replay a list with one item or none.
    if (startBoosts->ExtraBoostId) extraStartBoostIds.push_back(*startBoosts->ExtraBoostId);
}

// Any extra boost the level had is reset first, so a replay without one leaves none behind.
void Replay::ExportDataToLevel(Level& level) const {
    level.RandomSeed = randomSeed;
    auto* startBoosts = level.GetMech<StartBoostLevelMech>();
    startBoosts->BoostIds = startBoostIds;
    startBoosts->ExtraBoostId.reset();
    if (!extraStartBoostIds.empty()) startBoosts->ExtraBoostId = extraStartBoostIds.front();
}

void Replay::TruncateTime(int maxTotalTime) {
    // Times never decrease along a decoded log, so cutting from the end is enough. An action
    // exactly at maxTotalTime stays.
    while (!inputActionLogItems.empty() && inputActionLogItems.back().time > maxTotalTime)
        inputActionLogItems.pop_back();
}

std::string Replay::GetDebugInfo() const {
    std::string text = fmt::format("random seed: {}\nactions (count = {}):", randomSeed, inputActionLogItems.size());
    for (auto& [time, action] : inputActionLogItems) text += fmt::format("\n @{}: {}", time, action->ToString());
    text += fmt::format("\nlevel id: {}\nstart boosts (count = {}):", levelId, startBoostIds.size());
    for (StartBoostId id : startBoostIds) text += fmt::format("\n +{}", NameOf(id));
    text += fmt::format("\nextra start boosts (count = {}):", extraStartBoostIds.size());
    for (StartBoostId id : extraStartBoostIds) text += fmt::format("\n +{}", NameOf(id));
    return text;
}

std::string EncodeReplay(const Replay& replay) {
    ReplayDataWriter writer;
    writer.WriteString("R");
    writer.WriteString(M3::ProjectNameCode);
    writer.WriteByte(BaseFormatVersion);
    writer.WriteLongInt(replay.randomSeed);
    // Actions beyond the limit are left out, and the count written matches those that follow it.
    const size_t count = std::min(replay.inputActionLogItems.size(), MaxActionCount);
    writer.WriteWord(static_cast<int>(count));
    int previousTime = 0;
    for (size_t i = 0; i < count; ++i) {
        const auto& [time, action] = replay.inputActionLogItems[i];
        // Differences keep the numbers short. Actions at 1000 and 71000 are written as 03E8 and,
        // for the difference of 70000, as W11170.
        writer.WriteSmartLongInt(time - previousTime);
        writer.WriteSmartByte(action->id);
        action->WriteParams(writer);
        previousTime = time;
    }
    // A second version number, so that the part behind the actions can change its format
    // separately from the part before them.
    writer.WriteByte(GameFormatVersion);
    auto writeStartBoost = [&](StartBoostId id) { writer.WriteHalfByte(static_cast<int>(id)); };
    writer.WriteSmallCollection(replay.startBoostIds, writeStartBoost);
    writer.WriteSmallCollection(replay.extraStartBoostIds, writeStartBoost);
    writer.WriteWord(replay.levelId);
    return writer.GetResult();
}

const char* ErrorToDebugString(ReplayDecodeError error) {
    switch (error) {
        case ReplayDecodeError::None: return "";
        case ReplayDecodeError::NotReplay: return "Реплей не обнаружен";
        case ReplayDecodeError::ReadError: return "Ошибка чтения данных";
        case ReplayDecodeError::UnknownVersion: return "Неизвестная версия данных";
        case ReplayDecodeError::UnknownProject: return "Данные из другого проекта";
        case ReplayDecodeError::NotSupportedData: return "Обнаружены неподдерживаемые данные";
    }
    // Reached only by a value outside the enum. Without a default case, compilers can warn when a
    // new error has no text.
    throw std::out_of_range("errorType");
}

ReplayDecodeError DecodeReplay(std::string_view text, Replay& outputReplay) {
    // Cleared before anything can fail, so an early return leaves no old data in the output.
    outputReplay = {};
    std::string plain(text);
    std::erase_if(plain, [](char c) { return c == ' ' || c == '\t' || c == '\r' || c == '\n'; });
    // Without this check the reader would throw on the missing first character, and an empty text
    // would be reported as ReadError.
    if (plain.empty()) return ReplayDecodeError::NotReplay;
    // The reader only views the string, so plain has to outlive it.
    ReplayDataReader reader(plain);
    // Filled apart from the output, so a failure halfway through doesn't leave a partly read
    // replay there.
    Replay replay;
    try {
        ReadReplay(reader, replay);
    } catch (const ReplayDataReader::ReadException&) {
        return ReplayDecodeError::ReadError;
    } catch (const DecodeException& failure) {
        return failure.error;
    }
    outputReplay = std::move(replay);
    return ReplayDecodeError::None;
}

}  // namespace match3
