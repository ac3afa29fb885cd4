#include "engine/ui/Button.h"
#include "game/core/Grid.h"
#include "game/player/PlayerController.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

/// Makes the button beside it open a window. Only developers have the button.
class DeveloperDoor final : public Component
{
public:
    static void Describe(Fields& fields) { fields("window", &DeveloperDoor::_window); }

    void Started() override
    {
        Object().SetActive(Grid::PLC() && Grid::PLC()->PlayerData() && Grid::PLC()->IsDeveloper());
    }
    void Enabled() override { Listen(Object().Get<Button>()->Clicked, &DeveloperDoor::Open); }

private:
    void Open() { UIManager::OpenWindow(_window); }

    std::string _window;
};

namespace {

const SceneType<DeveloperDoor> developerDoorType;

} // namespace

} // namespace Orvanne::Kestrune
