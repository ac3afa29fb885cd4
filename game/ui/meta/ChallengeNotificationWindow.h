#pragma once

#include "game/ui/framework/UIWindow.h"

#include <functional>
#include <string>

namespace Orvanne {
class Button;
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

/// A match against somebody, both on court at the same time: one asks, the other answers.
class ChallengeNotificationWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    /// The player wants to ask him.
    static void Ask(const std::string& name, const std::string& playerId);
    /// Who is on court now can be asked himself, or his agent plays; else only the agent can.
    static void AskOrPlay(const std::string& name, const std::string& playerId, std::function<void()> playAgent);
    /// Somebody asks the player.
    static void Receive(const std::string& name);
    /// He doesn't want to, or has left.
    static void ShowRefusal();
    /// Who has asked the player doesn't want to any more.
    static void Withdraw();

    /// However it closes, the other one hears of it.
    void OnClosed() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    enum class Step
    {
        Sending,
        Waiting,
        Receiving,
        Refused
    };
    static ChallengeNotificationWindow& Open(Step step, const std::string& name);
    void Show(Step step);
    void Send();
    void OnAcceptClicked();

    Step _step = Step::Refused;
    std::string _name;
    std::string _playerId;
    Ref<Label> _message;
    Ref<Label> _closeText;
    Ref<Label> _acceptText;
    Ref<Button> _accept;
};

} // namespace Orvanne::Kestrune
