#pragma once
#include <memory>
#include <string>

#include "base/Ordered.h"
#include "core/storage/Storage.h"

namespace core {

// Saves that outlive the device, by name. None of the kinds below stores anything yet: they say so in the log, or wait
// for their platform's own service. That one's answers come here, and go to whoever has asked for the name.
class BaseCloud {
public:
    using OnDone = std::function<void(const ReadResult&)>;

    virtual ~BaseCloud() = default;
    virtual void Save(const std::string& uniqueName, const std::string& savedData) = 0;
    virtual void Load(const std::string& uniqueName, OnDone onDone) = 0;
    virtual void Remove(const std::string& uniqueName) = 0;

    void NotifySuccess(const std::string& key, const std::string& value);
    void NotifyFail(const std::string& key, const std::string& error);

protected:
    void AddHandler(const std::string& key, OnDone handler);  // one handler for each name: a second one is refused

private:
    void Notify(const char* how, const std::string& key, const ReadResult& result);
    OrderedMap<std::string, OnDone> _handlers;
};

// Of machines on which the game is made. What is loaded is empty.
class FakeCloud : public BaseCloud {
public:
    void Save(const std::string& uniqueName, const std::string& savedData) override;
    void Load(const std::string& uniqueName, OnDone onDone) override;
    void Remove(const std::string& uniqueName) override;

protected:
    explicit FakeCloud(std::string name) : _name(std::move(name)) {}

private:
    const std::string _name;
};
struct EditorCloud final : FakeCloud {
    EditorCloud() : FakeCloud("cloud") {}
};
struct MacCloud final : FakeCloud {
    MacCloud() : FakeCloud("mac cloud") {}
};
struct WindowsCloud final : FakeCloud {
    WindowsCloud() : FakeCloud("windows cloud") {}
};

class AndroidCloud final : public BaseCloud {
public:
    void Save(const std::string& uniqueName, const std::string& savedData) override {
        _saved = {uniqueName, savedData};
    }
    void Load(const std::string& uniqueName, OnDone onDone) override { AddHandler(uniqueName, std::move(onDone)); }
    void Remove(const std::string&) override {}

private:
    std::pair<std::string, std::string> _saved;  // the name and text of the last save, for the platform to take
};

class AmazonCloud final : public BaseCloud {
public:
    void Save(const std::string&, const std::string&) override {}
    void Load(const std::string& uniqueName, OnDone onDone) override { AddHandler(uniqueName, std::move(onDone)); }
    void Remove(const std::string&) override {}
};

class iOSCloud final : public BaseCloud {
public:
    void Save(const std::string&, const std::string&) override {}
    void Load(const std::string&, OnDone) override {}
    void Remove(const std::string&) override {}
    void Synchronize() {}
};

struct CloudFactory {
    static std::unique_ptr<BaseCloud> Create() { return std::make_unique<AndroidCloud>(); }
};

}  // namespace core
