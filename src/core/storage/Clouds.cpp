/*
 * Keeps one waiting handler for each name and hands it the answer when NotifySuccess or NotifyFail
 * comes. The fake clouds answer their own loads at once and just log the rest.
 */
#include "core/storage/Clouds.h"

#include "base/Log.h"

namespace core {

void BaseCloud::AddHandler(const std::string& key, OnDone handler) {
    // The refused handler hears of it immediately, while the first one keeps waiting.
    if (_handlers.contains(key))
        return handler(ReadResult::Fail("BaseCloud -> AddHandler: key " + key + " already exists!"));
    _handlers[key] = std::move(handler);
}

void BaseCloud::NotifySuccess(const std::string& key, const std::string& value) {
    Notify("NotifySuccess", key, ReadResult::Success(value));
}

void BaseCloud::NotifyFail(const std::string& key, const std::string& error) {
    Notify("NotifyFail", key, ReadResult::Fail(error));
}

// Whoever hears of it may ask for the same name again.
void BaseCloud::Notify(const char* how, const std::string& key, const ReadResult& result) {
    const OnDone* found = _handlers.Get(key);
    if (!found) return logs::Error("BaseCloud -> {}: handler not found for key: {}", how, key);
    // `found` points into the map, so the handler is copied before the erase. Erasing before the
    // call frees the name for a new request from inside the handler.
    const OnDone handler = *found;
    _handlers.erase(key);
    handler(result);
}

void FakeCloud::Save(const std::string& uniqueName, const std::string&) {
    logs::Info("Fake save to {} by uniqueName={}, editor mode", _name, uniqueName);
}

void FakeCloud::Load(const std::string& uniqueName, OnDone onDone) {
    logs::Info("Fake loading from {} by uniqueName={}, editor mode", _name, uniqueName);
    AddHandler(uniqueName, std::move(onDone));
    // The handler runs before Load returns, and gets an empty text rather than missing data.
    NotifySuccess(uniqueName, "");
}

void FakeCloud::Remove(const std::string& uniqueName) {
    logs::Info("Fake remove from {} by uniqueName={}, editor mode", _name, uniqueName);
}

}  // namespace core
