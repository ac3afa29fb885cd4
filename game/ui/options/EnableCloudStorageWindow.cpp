#include "engine/runtime/SceneDocument.h"
#include "engine/ui/Button.h"
#include "game/notifications/HintRules.h"
#include "game/ui/framework/UIWindow.h"

namespace Orvanne::Kestrune {

/// Tells that the phone can keep the player's things too. He has to turn that on there: the game opens nothing.
class EnableCloudStorageWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields)
    {
        UIWindow::Describe(fields);
        fields("DontShowAgain", &EnableCloudStorageWindow::_dontShowAgain);
        fields.FindByName();
    }

    void OnOpened() override { _dontShowAgain->SetOnQuietly(false); }
    void OnClosed() override
    {
        if (_dontShowAgain->IsOn()) {
            HintRules::DontDisplayAgain("Cloud");
        }
    }
    void OnBackButtonPressed(BackButtonEventArgs& args) override { args.IsHandled = true; }

private:
    Ref<Toggle> _dontShowAgain;
};
static const SceneType<EnableCloudStorageWindow> cloudStorageType;

} // namespace Orvanne::Kestrune
