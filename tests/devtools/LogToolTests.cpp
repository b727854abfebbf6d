/*
 * Tests the two logging tools: the console, which keeps, counts, filters and saves lines, and the
 * remote log, which sends them over the network. Lines are written through the program's ordinary
 * log and then read back from the panel, from a saved file or from a socket. Viewer plays the
 * receiving end on this machine, so no outside program is needed.
 */
#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include "Ground.h"
#include "base/Log.h"

namespace {

using engine::Hand;

struct Console : ToolsAlone {
    Console() { OpenTool("Log", "Console"); }
    static size_t Rows() { return Hand::Find("Console_hud/Content")->Children().size(); }
    std::string Saved() {
        hand.Tap("Console_hud/Save");
        // After saving, the panel shows the name of the file it wrote, which leads to the file in
        // the test's folder.
        return ReadFile(folder.path / hand.Read("Console_hud/Chosen"));
    }
};

TEST_F(Console, CountsKeepsAndFilters) {
    hand.Tap("Console_hud/Size");
    hand.Tap("Console_hud/Clear");
    logs::Info("a line");
    logs::Warning("{}", std::string(250, 'w'));
    logs::Write(logs::Kind::Assertion, "assertion");
    logs::Write(logs::Kind::Exception, "exception", "from there");
    hand.Wait();
    EXPECT_EQ(hand.Read("Console_hud/Log"), "Log 1");
    // Assertion and exception both count as errors, while the warning has a count of its own and
    // isn't among the plain lines.
    EXPECT_EQ(hand.Read("Console_hud/Errors"), "Errors 2");
    EXPECT_EQ(Rows(), 4u);
    // A row shows the first 200 characters; the saved file below still has all 250.
    EXPECT_EQ(hand.Read("Content/1"), std::string(200, 'w'));

    hand.Tap("Console_hud/Errors");
    // The filter leaves the errors and hides the rest, so row 1 is now the exception. A second tap
    // brings all four back.
    EXPECT_EQ(Rows(), 2u);
    hand.Tap("Content/1");
    EXPECT_EQ(hand.Read("Console_hud/Chosen"), "exception\nfrom there\n");
    hand.Tap("Console_hud/Errors");
    EXPECT_EQ(Rows(), 4u);
    // Each entry is its text, a line break, its trace and another line break, so one without a
    // trace is followed by an empty line.
    EXPECT_EQ(Saved(), "a line\n\n" + std::string(250, 'w') + "\n\nassertion\n\nexception\nfrom there\n");

    hand.Tap("Console_hud/Minimize");
    EXPECT_EQ(hand.Read("Console_hud/Bar"),
              "<color=#FFFFFF>0</color>/<color=#FFE060>0</color>/<color=#FF7070>0</color>");
}

// Also a burst within one frame, while the player scrolls.
TEST_F(Console, KeepsTheLastLinesOnly) {
    hand.Tap("Console_hud/Size");
    hand.Tap("Console_hud/Clear");
    for (int i = 0; i < 1001; ++i) logs::Info("{}", i);
    hand.Wait();
    hand.Drag("Console_hud/List", {0, -200});
    for (int i = 1001; i < 1003; ++i) logs::Info("{}", i);
    hand.Drag("Console_hud/List", {0, 100});
    const std::string saved = Saved();
    // The line with number 1000 is the 1001st and exceeds the limit, whereupon the newest hundred
    // stay, 901 to 1000. The two that follow make 102.
    EXPECT_TRUE(saved.starts_with("901\n")) << saved.substr(0, 20);
    EXPECT_TRUE(saved.ends_with("1002\n\n"));
}

TEST_F(Console, CopiesARowThatIsHeld) {
    hand.Tap("Console_hud/Clear");
    logs::Write(logs::Kind::Error, "what", "where");
    hand.Wait();
    // At four times the speed the 0.3 seconds of holding count as 1.2. The speed is shared by
    // everyone who uses the clock, so it is set back afterwards.
    engine::Clock::Instance().SetScale(4);  // a second of the game
    hand.Press("Content/0");
    hand.Wait(0.3f);
    hand.Release();
    engine::Clock::Instance().SetScale(1);
    hand.Tap("Content/0/Copy");
    EXPECT_EQ(standIn->calls.back(), "Copy what\nwhere");
}

// ---- Over the network

struct Viewer {
    Viewer() {
        // Port 0 lets the system choose a free one, and getsockname then tells which. This way
        // tests running side by side don't collide.
        sockaddr_in address{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}};
        socklen_t size = sizeof(address);
        if (bind(socket, reinterpret_cast<sockaddr*>(&address), size) != 0) throw std::runtime_error("no port");
        getsockname(socket, reinterpret_cast<sockaddr*>(&address), &size);
        port = ntohs(address.sin_port);
    }
    ~Viewer() { close(socket); }
    std::string Next() const {
        char text[1000];
        // Doesn't wait: if nothing has come, recv gives -1, which becomes an empty text. Each call
        // takes one datagram, that is one message.
        const ssize_t size = recv(socket, text, sizeof(text), MSG_DONTWAIT);
        return {text, static_cast<size_t>(std::max<ssize_t>(size, 0))};
    }
    // The colons are needed because the member hides the function of the same name.
    const int socket = ::socket(AF_INET, SOCK_DGRAM, 0);
    int port = 0;
};

struct RemoteLog : ToolsAlone {
    RemoteLog() { OpenTool("Log", "RemoteDebug"); }
    void Fill(const char* field, const std::string& text) {
        hand.Tap("RemoteDebug_hud/" + std::string(field) + "/Typed");
        // Ten strokes empty a field of up to ten characters; a longer text would keep its
        // beginning.
        for (int i = 0; i < 10; ++i) hand.Strike(engine::Key::Backspace);
        hand.Type(text);
    }
    std::string Message() { return hand.Read("RemoteDebug_hud/Message"); }
    Viewer viewer;
};

TEST_F(RemoteLog, GoesToTheViewerOnceSomebodyConnects) {
    Fill("Host", "127.0.0.1");
    Fill("Port", std::to_string(viewer.port));
    logs::Warning("too early");
    hand.Tap("RemoteDebug_hud/Connect");
    hand.WaitUntil([] { return Hand::Find("RemoteDebug_hud/Message") != nullptr; });
    EXPECT_EQ(Message(), "Connected");
    logs::Warning("x");
    logs::Write(logs::Kind::Assertion, "y");
    // The first message is x, so the warning written before connecting was not sent later.
    EXPECT_EQ(viewer.Next(), R"(<font color="#FFA500">x</font><br>)");
    EXPECT_EQ(viewer.Next(), R"(<font color="magenta">y</font><br>)");
    hand.Tap("RemoteDebug_hud/Close");
    logs::Info("too late");
    EXPECT_EQ(viewer.Next(), "");
    EXPECT_EQ(settings.Get("RemoteDebugPort"), std::to_string(viewer.port));
}

TEST_F(RemoteLog, SaysWhyItCantConnect) {
    Fill("Host", "127.0.0.1");
    // One that is no number, and the nearest neighbours on either side of the range from 1 to
    // 65535.
    for (const char* port : {"x", "0", "65536"}) {
        Fill("Port", port);
        hand.Tap("RemoteDebug_hud/Connect");
        EXPECT_EQ(Message(), "a port is a number from 1 to 65535");
    }
    // Settings are not kept from an attempt that was refused.
    EXPECT_FALSE(settings.Has("RemoteDebugHost"));
}

// The panel comes with the game, if somebody has asked for that; it never connects by itself.
TEST_F(RemoteLog, OpensByItselfWhenWanted) {
    hand.Tap("RemoteDebug_hud/Autostart");
    // Taking the tools away and letting the admin in again stands for a new start, where the
    // remembered choice applies.
    LetIn("user");
    LetIn("admin");
    EXPECT_TRUE(Hand::Find("RemoteDebug_hud"));
    hand.Tap("RemoteDebug_hud/Autostart");
    LetIn("user");
    LetIn("admin");
    EXPECT_FALSE(Hand::Find("RemoteDebug_hud"));
}

}  // namespace
