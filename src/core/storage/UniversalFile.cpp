/*
 * Passes file operations on to the user's folder. Those that change something go through
 * LogFileFailure, which logs file system errors, answers with false and raises the event for a
 * full disk.
 */
#include "core/storage/UniversalFile.h"

#include "base/Log.h"
#include "engine/device/Folder.h"

namespace core {

namespace {
const engine::Folder& UserFiles() { return *engine::UserFolder::Instance(); }

template <class F>
bool LogFileFailure(F&& write) {
    try {
        write();
        return true;
    } catch (const std::filesystem::filesystem_error& failure) {
        logs::Error("{}", failure.what());
        // A used-up quota counts as a full disk, too.
        bool full = failure.code() == std::errc::no_space_on_device || failure.code().value() == EDQUOT;
        if (full) UniversalFile::NotifyDiskFull();
        return false;
    }
}
}  // namespace

bool UniversalFile::Save(std::string_view path, std::string_view data) {
    return LogFileFailure([&] { UserFiles().Replace(path, data); });
}
void UniversalFile::CreateDirectory(std::string_view path) {
    LogFileFailure([&] { UserFiles().CreateFolder(path); });
}
// Not wrapped, as the caller needs the exception to know that there is no text.
std::string UniversalFile::Load(std::string_view path) { return UserFiles().Read(path); }
void UniversalFile::Delete(std::string_view path) {
    LogFileFailure([&] { UserFiles().Delete(path); });
}
bool UniversalFile::Exists(std::string_view path) { return UserFiles().Exists(path); }

Event<>& UniversalFile::OnDiskFull() {
    // Created at the first call, so it is ready whenever a subscriber or a failing write comes
    // first.
    static Event<> event;
    return event;
}

}  // namespace core
