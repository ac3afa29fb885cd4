#pragma once

#include "game/ui/framework/UIScreen.h"

namespace Orvanne {
class CustomInputField;
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class MatchInfo;
class Slider;
class TabPages;
struct MatchEndEventArgs;

/// For fairs and first looks (`tennis --exhibition`): a race for points without an account, against whom, where and for
/// how long one likes. After it the next visitor may choose.
class StartScreen final : public UIScreen
{
public:
    static void Describe(Fields& fields);

    void Created() override;
    void OnOpened() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void OnArenaClicked();
    void OnSponsorClicked();
    void OnPlayClicked();
    /// What a finger can do, shown by the coach.
    void OnTutorialClicked();
    void Start(std::shared_ptr<MatchInfo> match, int difficulty);
    static void ComeBack(const MatchEndEventArgs& result);

    size_t _arena = 0;
    /// The first one is nobody.
    size_t _sponsor = 0;
    Subscription _ended;

    Ref<TabPages> _difficulty;
    Ref<Label> _arenaName;
    Ref<Label> _sponsorName;
    Ref<CustomInputField> _bannerText;
    Ref<CustomInputField> _courtText;
    Ref<CustomInputField> _timeLimit;
    Ref<Slider> _crowdDensity;
};

} // namespace Orvanne::Kestrune
