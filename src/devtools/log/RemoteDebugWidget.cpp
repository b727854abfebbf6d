/*
 * Passes log entries on to a viewer through Datagrams, with a form for host and port that can
 * shrink to a single button. Initialize counts the session, fills the fields from the settings and
 * begins to listen to the log. From then on entries reach Send, which has no effect until a
 * connection stands. ConnectToServer checks and stores what was typed, and the outcome follows in
 * a later frame. Start relies on the session number, so Initialize has to come before it.
 */
#include "devtools/log/RemoteDebugWidget.h"

#include "base/Text.h"
#include "devtools/hud/HUDNode.h"
#include "engine/device/Settings.h"
#include "engine/scene/Fields.h"

namespace devtools {

COMPONENT(RemoteDebugWidget, FormWidget, _fullView, _maximizeBtn)

namespace {

// Throws std::bad_cast if the panel is of another class, so these buttons belong to
// RemoteDebugPanel alone.
RemoteDebugWidget& Of(FormWidget& panel) { return dynamic_cast<RemoteDebugWidget&>(panel); }

const NewTool remoteDebug{
    {.name = "RemoteDebug",
     .title = "Remote log",
     .group = Group::Log,
     .panel = "RemoteDebugPanel",
     .isActiveOnStart = true,
     .fields = {{"Host"}, {"Port"}},
     .buttons = {{"Connect", Then::Stay, [](FormWidget& panel) { return Of(panel).ConnectToServer(); }},
                 Press("Autostart", Then::Stay, [](FormWidget& panel) { Of(panel).ToggleAutostart(); })
                     .ChosenIf(RemoteDebugWidget::IsAutostart),
                 {"Hide", Then::Stay, [](FormWidget& panel) { Of(panel).ShowSmall(true); }}}}};

// While the game is made anew there are none.
std::string Stored(const char* key) {
    const auto* settings = engine::Settings::Instance();
    return settings ? settings->Get(key) : "";
}
void Store(const char* key, const std::string& value) {
    if (auto* settings = engine::Settings::Instance()) settings->Set(key, value);
}

}  // namespace

void RemoteDebugWidget::Initialize() {
    FormWidget::Initialize();
    // Nothing stored counts as 0, which makes this session 1; a stored 1 makes it 2. Written back
    // at once, so that the next opening counts on from here.
    _session = text::ToNumber<int>(Stored("RemoteDebugSession")).value_or(0) + 1;
    Store("RemoteDebugSession", std::to_string(_session));
    SetField("Host", Stored("RemoteDebugHost"));
    const std::string port = Stored("RemoteDebugPort");
    SetField("Port", port.empty() ? std::to_string(DefaultPort) : port);
    SetText("Client ip : ");
    // The label stands without an address until the lookup ends, and remains so if none was found.
    _udpClient.FindOwnAddress(While(this, [this](const std::string& address) { SetText("Client ip : " + address); }));
    listening += logs::OnEntry().Add([this](const logs::Entry& entry) { Send(entry); });
    listening += _maximizeBtn->OnClick.Add([this] { ShowSmall(false); });
    ShowSmall(false);
}

// It opens by itself when the program begins, and stays only if somebody wants that.
void RemoteDebugWidget::Start() {
    logs::Info("RemoteDebug Autostart : {}", IsAutostart() ? "True" : "False");
    logs::Info("RemoteDebug Session : {}", _session);
    // Only session 1 can be dismissed. From session 2 on the panel stays, even with autostart off.
    if (!IsAutostart() && _session == 1) ParentNode->DismissWidget();
}

bool RemoteDebugWidget::IsAutostart() { return Stored("RemoteDebugAutostart") == "1"; }
// Anything but "1" is off, a missing value too, so the first press stores "1".
void RemoteDebugWidget::ToggleAutostart() { Store("RemoteDebugAutostart", IsAutostart() ? "0" : "1"); }

// The full parts and the maximize button are never active together: whatever hides the one shows
// the other.
void RemoteDebugWidget::ShowSmall(bool isSmall) {
    for (const auto& part : _fullView) part->SetActive(!isSmall);
    _maximizeBtn->object.SetActive(isSmall);
}

static Refusal Fail(const std::string& error) {
    logs::Error("Remote debug connect exception : {}", error);
    return error;
}

Refusal RemoteDebugWidget::ConnectToServer() {
    const std::string& host = Typed("Host");
    const int port = text::ToNumber<int>(text::Trim(Typed("Port"))).value_or(0);
    // Text that gives no number has become 0 by now and is refused here together with 0 itself and
    // 65536.
    if (port < 1 || port > 65535) return Fail("a port is a number from 1 to 65535");
    if (host.empty()) return Fail("there is no host");
    // Stored before the connection is tried, so a host that failed is still offered at the next
    // opening.
    Store("RemoteDebugHost", host);
    Store("RemoteDebugPort", std::to_string(port));
    _udpClient.Connect(host, port, While(this, [this](const std::string& error) {
                           error.empty() ? Say("Connected", Hint) : Say(Fail(error));
                       }));
    // Means only that the input was accepted. Whether the connection came about is told by the
    // callback above.
    return {};
}

// Nothing may be logged here: it would come back at once.
void RemoteDebugWidget::Send(const logs::Entry& entry) const {
    // Indexed by the kind of the entry, so the colours have to follow the order of that enum, with
    // one for each kind. Kind 1 gives #FFA500.
    constexpr const char* Colors[] = {"green", "#FFA500", "red", "red", "magenta"};
    _udpClient.Send(
        fmt::format("<font color=\"{}\">{}</font><br>", Colors[static_cast<size_t>(entry.kind)], entry.text));
}

}  // namespace devtools
