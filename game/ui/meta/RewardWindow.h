#pragma once

#include "engine/runtime/Task.h"
#include "game/ui/framework/UIWindow.h"
#include "game/ui/meta/IncomingCoins.h"

namespace Orvanne {
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class RewardCards;
struct RewardData;

/// Something for the player: its cards open one after the other, then he can go on. It is his before that.
///
///     RewardWindow::Show(LocalizationManager::Text("reward.title"), reward);
class RewardWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    /// What he has already got.
    static RewardWindow& Show(const std::string& title, const RewardData& reward, const std::string& message = {});
    /// What the server still has to say: meanwhile a ball bounces. When it refuses, the player is told and the window
    /// closes.
    ///
    ///     RewardWindow::Claim(title, Commands::ClaimHourlyLeaderboardReward(place));
    static RewardWindow& Claim(const std::string& title, Task<RewardData> claim, const std::string& message = {});

    void OnClosed() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override { args.IsHandled = true; }

private:
    Routine Open();
    Routine Await(Task<RewardData> claim);
    /// Cards first, then the window.
    void OnTouched();

    Ref<Label> _title;
    Ref<Label> _message;
    Ref<RewardCards> _cards;
    Ref<SceneObject> _ok;
    Ref<SceneObject> _waiting;
    RoutineHandle _opening;
    /// They fly to the header when he goes on.
    std::unique_ptr<IncomingCoins> _coins;
};

} // namespace Orvanne::Kestrune
