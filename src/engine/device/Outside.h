#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "base/Event.h"
#include "base/InstanceOf.h"
#include "engine/device/Later.h"

// What the game uses of the machine and of the companies around it: one narrow interface each. Answers come in a later
// frame on the main thread, never inside the call.
namespace engine {

struct Clipboard {
    virtual ~Clipboard() = default;
    virtual void Copy(const std::string& text) = 0;
    virtual std::string Text() = 0;  // the text that was copied last, by whichever program; empty if there is none
};
struct WebView {
    virtual ~WebView() = default;
    virtual void Open(const std::string& url) = 0;
};
// What there is beside the game of code for a phone's own system, called by the names that it has there.
struct Plugins {
    virtual ~Plugins() = default;
    virtual std::string Call(const std::string& className, const std::string& method,
                             const std::vector<std::string>& texts) = 0;
    // A message to an object that the game is said to have, whether it has or not.
    Event<const std::string& /*object*/, const std::string& /*method*/, const std::string& /*text*/> OnMessage;
};

// Stands in for any of them: notes each call and gives the answers that are set here.
class StandIn final : public Clipboard, public WebView, public Plugins {
public:
    std::vector<std::string> calls;              // all calls so far, such as "Copy a text"
    std::map<std::string, std::string> answers;  // what plug-ins answer, by method; others answer with ""
    std::string copied;

    void Copy(const std::string& text) override;
    std::string Text() override { return copied; }
    void Open(const std::string& url) override { calls.push_back("Open " + url); }
    std::string Call(const std::string& className, const std::string& method,
                     const std::vector<std::string>& texts) override;
};

// The stand-ins or real ones that this run has. The app chooses them once.
struct Outside {
    explicit Outside(std::shared_ptr<StandIn> standIn);
    static Outside* Instance() { return InstanceOf<Outside>::Current(); }
    void UseDesktop();  // takes this computer's own clipboard and browser

    std::shared_ptr<Clipboard> clipboard;
    std::shared_ptr<WebView> webView;
    std::shared_ptr<Plugins> plugins;

    // The id by which advertisers know this device, and whether its owner lets them use it.
    struct AdvertisingId {
        std::string id;
        bool tracking = false;
        std::string error = "this device has no advertising id";
    } advertisingId;
    void GetAdvertisingId(std::function<void(std::string id, bool tracking, std::string error)> onDone);

private:
    InstanceOf<Outside> _instance{this};
    Later _later;
};

}  // namespace engine
