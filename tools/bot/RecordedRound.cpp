/*
 * Reads the level's path, counted from the folder above the record's, then decodes the lines that
 * start with "replay ".
 */
#include "bot/RecordedRound.h"

#include <fstream>

#include "level/LevelFile.h"

RecordedRound::RecordedRound(const std::filesystem::path& file) {
    std::ifstream record(file);
    std::string line;
    record >> line;
    level = ReadLevelFile(file.parent_path().parent_path() / line);
    while (std::getline(record, line))
        if (line.starts_with("replay ")) match3::DecodeReplay(line.substr(7), replay);
}
