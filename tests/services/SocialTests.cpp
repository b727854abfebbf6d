#include <gmock/gmock.h>

#include "LogLines.h"
#include "Places.h"
#include "TempFolder.h"
#include "core/Hub.h"
#include "engine/Stage.h"
#include "engine/device/Http.h"
#include "server/Server.h"
#include "services/social/EventBus.h"
#include "services/social/SocialPictures.h"
#include "services/social/SocialService.h"

namespace {

using namespace services;

// Answers when it is told to.
struct SlowNetwork final : SocialNetwork {
    void Initialize(std::function<void()> onDone) override {
        if (isBroken) throw std::runtime_error("out of order");
        onReady = std::move(onDone);
    }
    bool IsInitialized() const override { return false; }
    bool IsLoggedIn() const override { return !userId.empty(); }
    void LogIn(std::function<void(const LoginResult&)> onDone) override { onLogin = std::move(onDone); }
    void LogOut() override { userId.clear(); }
    void GetFriends(std::function<void(const Friends&)>) override {}
    std::string OwnPicture(int, int) const override { return {}; }
    std::vector<std::string> PictureHosts() const override { return {}; }
    void Answer(const std::string& id) {
        // Set before the callback runs, because the service may log out from within it. The other
        // way round, an id that was taken back would return.
        userId = id;
        onLogin({.userId = id});
    }

    bool isBroken = false;
    std::string userId;
    std::function<void()> onReady;
    std::function<void(const LoginResult&)> onLogin;
};

struct Social : testing::Test {
    Hub hub;
    std::shared_ptr<SlowNetwork> network = std::make_shared<SlowNetwork>();
    FacebookSocialService service{network};
    int done = 0;
};

TEST_F(Social, ASilentNetworkHoldsUpTheStartForSecondsOnly) {
    service.Initialize([this] { ++done; });
    hub.Run(3, 1);
    EXPECT_EQ(done, 0);
    hub.Run(3, 1);
    EXPECT_EQ(done, 1);
    // The wait has already ended without the network, so this answer must not call back a second
    // time. A network that throws, as below, is passed over at once, without the hub running.
    network->onReady();
    hub.Run(3, 1);
    EXPECT_EQ(done, 1) << "and the late answer doesn't begin it again";
    network->isBroken = true;
    service.Initialize([this] { ++done; });
    EXPECT_EQ(done, 2);
}

TEST_F(Social, LoginsThatAreTooLateOrHaveAnOddIdAreTakenBack) {
    const LogLines log;
    const auto logIn = [this] { service.Login([this] { ++done; }); };
    logIn();
    network->Answer("Ada-7_x");
    EXPECT_EQ(service.LoginResult().userId, "Ada-7_x");
    logIn();
    // The quotes would end a JSON text early and add a second platformId. Such an id is refused
    // with an error and the network is logged out, but the caller still hears that the login is
    // over.
    network->Answer("7\",\"platformId\":\"8");
    EXPECT_EQ(service.LoginResult().userId, "");
    EXPECT_NE(service.LoginResult().error, "");
    EXPECT_EQ(network->userId, "");
    EXPECT_EQ(done, 2);
    logIn();
    // Forgotten while the network is still thinking: its answer is then undone by a logout, and
    // the count stays at 2 as nobody is called back.
    service.ForgetLogin();
    network->Answer("ada");
    EXPECT_EQ(network->userId, "");
    EXPECT_EQ(done, 2);
    EXPECT_THAT(log, testing::Contains("I: OnCompleted_Login FacebookSocialService, FB.IsLoggedIn=false"));
    for (const char* id : {"Ada-7_x", "platformId"})
        EXPECT_THAT(log, testing::Each(testing::Not(testing::HasSubstr(id))));
}

// ---- Pictures

TEST(SocialPictures, AreSmallOnesOfTheNetworksOwnHosts) {
    TempFolder accounts;
    std::atomic<int> asked = 0;
    devserver::Server server{{.content = BuildDir() + "/content", .accounts = accounts.path}, [&](auto&) { ++asked; }};
    engine::Stage stage{{.hidden = true}};
    engine::Http http{server.Certificate()};
    std::optional<SocialPictures> pictures(std::vector<std::string>{"127.0.0.1"});
    const auto isShown = [&](const std::string& address) {
        std::optional<bool> shown;
        const auto loading = pictures->Load(address, [&](const auto& picture) { shown = picture != nullptr; });
        stage.RunUntil([&] { return shown.has_value(); });
        return *shown;
    };
    const std::string site = "https://" + server.Host() + "/network/portraits/";
    for (const char* person : {"ada/50", "bruno/128"}) EXPECT_TRUE(isShown(site + person)) << person;
    for (const char* person : {"greta/50", "hugo/50", "inga/50", "kira/50", "nobody/50"})
        EXPECT_FALSE(isShown(site + person)) << person;
    // From here on the server must not be asked again: the known picture comes from memory, and
    // the other addresses have to be turned down before a request is made.
    const int before = asked;
    EXPECT_TRUE(isShown(site + "ada/50")) << "known by now";
    for (const std::string& host : {"http://" + server.Host(), std::string("file://")})
        EXPECT_FALSE(isShown(host + "/network/portraits/edda/50")) << host;
    pictures.reset();
    pictures.emplace(std::vector<std::string>{"27.0.0.1", "localhost"});  // neither is the server's name, or above it
    for (const std::string& host : {"https://" + server.Host(), "https://localhost@" + server.Host()})
        EXPECT_FALSE(isShown(host + "/network/portraits/edda/50")) << host;
    EXPECT_EQ(asked, before);
}

// ---- Calls to a platform's program

struct Call final : platform::Request {
    Call(std::string name, std::string& heard)
        : Request(std::make_unique<platform::OkResponseHandler>("key")), name(std::move(name)), heard(heard) {}
    std::string Key() const override { return "key"; }
    void PerformSend() override { heard += "+" + name; }
    void PerformCheckListener() override { heard += "-" + name + Response().Content(); }
    void PerformDispose() override { heard += "x" + name; }
    std::string name;
    std::string& heard;
};

// Request a is sent and b waits. The answer to a loses its first part, leaving 1#2, and lets b go.
// The answer under another key is ignored. Added with true, c is sent at once in b's place, so the
// empty answer goes to c. Then d can go directly, and it is the one disposed of at the end.
TEST(PlatformRequests, GoOneAfterTheOther) {
    std::string heard;
    {
        platform::EventBus& bus = platform::EventBus::Instance();
        for (const char* name : {"a", "b"}) bus.Add(std::make_shared<Call>(name, heard));
        bus.CheckListener("key", "OKSDK_success#1#2");
        bus.CheckListener("other", "OKSDK_success#1");
        bus.Add(std::make_shared<Call>("c", heard), true);
        bus.CheckListener("key", "");
        bus.Add(std::make_shared<Call>("d", heard));
        platform::EventBus::DisposeOfInstance();
    }
    EXPECT_EQ(heard, "+a-a1#2+b+c-c+dxd");
}

}  // namespace
