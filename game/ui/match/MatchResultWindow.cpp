#include "game/ui/match/MatchResultWindow.h"

#include "engine/data/Palette.h"
#include "engine/ui/text/Label.h"
#include "game/backend/MatchRequests.h"
#include "game/data/profile/PlayerData.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/characters/Character.h"
#include "game/match/rules/JudgeEventArgs.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/player/PlayerController.h"
#include "game/session/SessionController.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<MatchResultWindow> sceneType;

} // namespace

void MatchResultWindow::Describe(Fields& fields)
{
    using Me = MatchResultWindow;
    UIWindow::Describe(fields);
    fields("Title", &Me::_title)("OwnName", &Me::_ownName)("OtherName", &Me::_otherName);
    fields("OwnScore", &Me::_ownScore)("OtherScore", &Me::_otherScore);
    fields("Rating", &Me::_rating)("RatingChange", &Me::_ratingChange);
    fields("CoinsText", &Me::_coins)("CardsText", &Me::_cards)("PointsText", &Me::_points);
    fields("Rewards", &Me::_rewards)("Saving", &Me::_saving)("Continue", &Me::_continue);
    fields("Collect", &Me::Collect);
    fields.FindByName();
}

void MatchResultWindow::Show(const MatchEndEventArgs& result)
{
    UIManager::Open<MatchResultWindow>(true).Fill(result);
}

void MatchResultWindow::SetRow(const char* name, int own, int other, bool isMoreBetter)
{
    SceneObject* row = Object().Child(std::string("Panel/Inside/Body/") + name);
    auto write = [&](const char* side, int value, bool isBetter) {
        auto* label = row->Child(side)->Get<Label>();
        label->SetText(std::to_string(value));
        label->SetColor(Palette::Get(own == other ? "ink" : isBetter ? "good" : "bad"));
    };
    write("Own", own, own > other == isMoreBetter);
    write("Other", other, other > own == isMoreBetter);
}

void MatchResultWindow::Fill(const MatchEndEventArgs& result)
{
    bool isWon = IsBottom(result.WinnerSide);
    const MatchStatisticsData& statistics = *result.Statistics;
    const MatchSideData& own = statistics.BottomPlayer;
    const MatchSideData& other = statistics.TopPlayer;
    _title->SetText(LocalizationManager::Text(isWon ? "match.result.win" : "match.result.loose"));
    _ownName->SetText(LocalizationManager::Text("general.you"));
    _otherName->SetText(result.MatchInfo->OpponentName());
    bool hasSets = statistics.SetsCount.has_value();
    _ownScore->SetText(std::to_string(hasSets ? statistics.SetBottomPlayerScore() : own.Points));
    _otherScore->SetText(std::to_string(hasSets ? statistics.SetTopPlayerScore() : other.Points));
    SetRow("Winners", own.WinnersCount, other.WinnersCount, true);
    SetRow("NetPoints", own.NetPoints, other.NetPoints, true);
    SetRow("Errors", own.UnforcedErrors, other.UnforcedErrors, false);
    SetRow("Aces", own.Aces, other.Aces, true);

    _rewards->SetActive(false);
    _continue->SetActive(false);
    _saving->SetActive(true);
    _rating->SetText(LocalizationManager::Number(Grid::PLC()->PlayerData()->EloRating));
    _ratingChange->SetText("");
    StartRoutine(WaitForReward());
}

Routine MatchResultWindow::WaitForReward()
{
    const auto& saving = Grid::SEC()->MatchSaving();
    if (saving) {
        Task<SaveMatchResponse> saved = *saving;
        while (!saved.IsCompleted()) {
            co_await NextFrame();
        }
        if (saved.Status() == TaskStatus::Done) {
            ShowReward(saved.Result());
        }
    }
    _saving->SetActive(false);
    _continue->SetActive(true);
}

void MatchResultWindow::ShowReward(const SaveMatchResponse& saved)
{
    int rating = Grid::PLC()->PlayerData()->EloRating;
    int change = rating - saved.OldEloRating;
    _rating->SetText(LocalizationManager::Number(rating));
    _ratingChange->SetText(change > 0 ? "+" + LocalizationManager::Number(change) : LocalizationManager::Number(change));
    _ratingChange->SetColor(Palette::Get(change >= 0 ? "good-night" : "bad-night"));
    auto write = [](const Ref<Label>& label, int count) {
        label->Object().Parent()->SetActive(count > 0);
        label->SetText("+" + LocalizationManager::Number(count));
    };
    write(_coins, saved.Reward.Coins);
    write(_cards, saved.Reward.GetSkillCount() + saved.Reward.GetEquipmentCount() + saved.Reward.GetBoostCount());
    write(_points, saved.Reward.SeasonPoints);
    _rewards->SetActive(true);
}

void MatchResultWindow::Collect()
{
    Close(nullptr);
    Grid::SEC()->ReturnToClub();
}

} // namespace Orvanne::Kestrune
