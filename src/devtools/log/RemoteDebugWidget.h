#pragma once
#include "base/Log.h"
#include "devtools/hud/FormWidget.h"
#include "devtools/log/Datagrams.h"

namespace devtools {

// Sends each line of the log to a viewer on another machine, as a piece of HTML in the colour of its kind. It connects
// only when somebody presses the button.
class RemoteDebugWidget final : public FormWidget {
public:
    void Initialize() override;
    void Fields(engine::FieldList& list) override;

    Refusal ConnectToServer();
    void ToggleAutostart();
    static bool IsAutostart();  // whether the panel is there from the start
    void ShowSmall(bool isSmall);

private:
    static constexpr int DefaultPort = 889;

    void Start() override;
    void Send(const logs::Entry& entry) const;

    std::vector<engine::Ref<engine::Object>> _fullView;
    engine::Ref<engine::Button> _maximizeBtn;
    Datagrams _udpClient;
    int _session = 0;  // how often the panel has been opened since the program began
};

}  // namespace devtools
