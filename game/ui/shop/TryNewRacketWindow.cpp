#include "game/ui/shop/TryNewRacketWindow.h"

#include "engine/data/Palette.h"
#include "engine/ui/text/Label.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Unlocks.h"
#include "game/data/tables/EquipmentItem.h"
#include "game/match/rules/Judge.h"
#include "game/player/PlayerController.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/look/CardView.h"
#include "game/ui/meta/MessageBox.h"
#include "game/ui/meta/RewardPart.h"
#include "game/ui/roads/DetailsWindow.h"
#include "services/IAdsService.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<TryNewRacketWindow> sceneType;

using Racket = std::shared_ptr<const EquipmentItem>;

/// For one match.
void Lend(const Racket& racket)
{
    static ProcessState<Subscription> end;
    Grid::PLC()->Apply([&](PlayerData& player) { PlayerDataUtility::OverrideRacket(player, racket); });
    *end = Judge::MatchEnded.Add([](const MatchEndEventArgs&) {
        Grid::PLC()->Apply([](PlayerData& player) { PlayerDataUtility::RemoveOverrides(player); });
    });
}

/// The window has gone meanwhile.
Routine Watch(Racket racket, std::function<void()> play)
{
    FullScreenBlocker blocker("Watch ads for racket");
    Task<> advert = IAdsService::Current().ShowAdsAsync("try_racket");
    while (!advert.IsCompleted()) {
        co_await NextFrame();
    }
    blocker.Dispose();
    if (advert.Status() != TaskStatus::Done) {
        MessageBox::Message(advert.IsFaulted() ? "tryracket.failed" : "tryracket.skipped", play);
        co_return;
    }
    AnalyticsHelper::WatchAds("TryRacket", "TryRacket");
    Lend(racket);
    play();
}

} // namespace

std::vector<RacketBonus> RacketBonus::Compare(const PlayerData& player, const EquipmentItem& racket)
{
    using enum SkillPointType;
    const auto& worn = player.PlayerCharacterParams.Racket;
    std::vector<RacketBonus> rows;
    for (SkillPointType skill : {Power, Precision, ServePower, ServePrecision, VolleySkill, Stamina}) {
        RacketBonus row{skill};
        for (const RacquetParamsInfo& bonus : racket.GetLevel(1).Bonuses) {
            row.Value += bonus.Skill == skill ? bonus.Value : 0;
        }
        row.Difference = row.Value - (worn ? worn->GetParameterBonus(skill) : 0);
        if (row.Difference != 0) {
            rows.push_back(row);
        }
    }
    return rows;
}

void TryNewRacketWindow::Describe(Fields& fields)
{
    using Me = TryNewRacketWindow;
    UIWindow::Describe(fields);
    fields("Racket", &Me::_card)("Bonuses", &Me::_bonuses);
    fields("OnTryClicked", &Me::OnTryClicked)("OnCancelClicked", &Me::OnCancelClicked)("OnRacketClicked", &Me::OnRacketClicked);
    fields.FindByName();
}

void TryNewRacketWindow::ShowOrNot(Racket racket, std::function<void()> play)
{
    if (racket && IAdsService::Current().IsRewardedVideoAvailable()) {
        UIManager::Open<TryNewRacketWindow>().Init(std::move(racket), std::move(play));
    } else {
        play();
    }
}

void TryNewRacketWindow::Init(Racket racket, std::function<void()> play)
{
    _racket = std::move(racket);
    _play = std::move(play);
    RewardPart{.gear = _racket}.Show(*_card);
    while (!_bonuses->Children().empty()) {
        _bonuses->Children().back()->Destroy();
    }
    for (const RacketBonus& bonus : RacketBonus::Compare(*Grid::PLC()->PlayerData(), *_racket)) {
        SceneObject& row = SceneDocument::Create("ui/rows/CardBonus.json", _bonuses.Get());
        row.Child("Name")->Get<Label>()->SetText(UserParametrInfo::GetUserParamInfo(bonus.Skill)->LocalizedName());
        row.Child("Value")->Get<Label>()->SetText(Format("{0} %", bonus.Value));
        auto* gain = row.Child("Gain")->Get<Label>();
        gain->SetText(Format(bonus.Difference > 0 ? "+{0}" : "−{0}", std::abs(bonus.Difference)));
        gain->SetColor(Palette::Get(bonus.Difference > 0 ? "good" : "bad"));
    }
}

void TryNewRacketWindow::OnTryClicked()
{
    AnalyticsHelper::TryNewRacket(*_racket, true);
    Close(nullptr);
    RoutineRunner::StartRoutine(Watch(_racket, std::exchange(_play, nullptr)));
}

void TryNewRacketWindow::OnCancelClicked()
{
    AnalyticsHelper::TryNewRacket(*_racket, false);
    Close(nullptr);
    std::exchange(_play, nullptr)();
}

void TryNewRacketWindow::OnRacketClicked()
{
    DetailsWindow::Show({.name = _racket->LocalizedName(), .gear = _racket});
}

void TryNewRacketWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    OnCancelClicked();
}

} // namespace Orvanne::Kestrune
