// matchpictures FOLDER [--size 960x540] [--language DE] [WORD…]: what a player sees around the court, one picture for
// each moment: a boost chosen, match point, a race, the pause. With words only the moments that hold one of them.

#include "engine/data/EnumNames.h"
#include "engine/graphics/Graphics.h"
#include "engine/input/Gamepad.h"
#include "engine/runtime/Loop.h"
#include "engine/runtime/SceneObject.h"
#include "engine/runtime/Time.h"
#include "engine/storage/Folders.h"
#include "engine/ui/Button.h"
#include "game/ai/AssistantAI.h"
#include "game/ai/ScriptedPlayer.h"
#include "game/core/Grid.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Unlocks.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/PlayerTemplate.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/MatchWorld.h"
#include "game/match/characters/BoostManager.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/CharactersManager.h"
#include "game/match/characters/HitBallEventArgs.h"
#include "game/match/characters/PowerShotController.h"
#include "game/match/characters/ShotPoint.h"
#include "game/match/characters/StaminaController.h"
#include "game/match/rules/ESportsMatchInfo.h"
#include "game/match/rules/IMatchSession.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/TrainingMatchInfo.h"
#include "game/replay/AnimationReplayController.h"
#include "game/replay/GameRecorder.h"
#include "game/replay/Record.h"
#include "game/replay/ReplayMatch.h"
#include "game/scene/EnviromentController.h"
#include "game/session/PracticeMatch.h"
#include "game/tutorial/lessons/ShotTimingStep.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/match/ReplayTypeDialog.h"
#include "tools/FilmStrip.h"
#include "tools/OffScreen.h"

#include <cstdio>
#include <filesystem>
#include <unistd.h>

using namespace Orvanne;
using namespace Orvanne::Kestrune;

namespace {

/// Somebody who has learnt everything.
struct Veteran final : IMatchSession
{
    std::string Text(std::string_view key) const override { return LocalizationManager::Text(key); }
    Experience PlayerExperience() const override { return {100, 80, 20, 50}; }
    int PlayerLevel() const override { return 20; }
    bool IsPowerShotUnlocked() const override { return true; }
};

std::shared_ptr<PlayerData> MakePlayer(const char* name)
{
    GameData& data = GameData::Instance();
    auto player = data.FindPlayerTemplate("hardOpponent")->CreatePlayer(name, name, data);
    player->Level = 20;
    for (int count = 4; const auto& boost : data.Boosts) {
        player->Inventory.GetBoost(boost)->Count = count-- > 0 ? count + 1 : 0;
    }
    return player;
}

class Moments
{
public:
    explicit Moments(Tools::Options& options) : _folder(options.TakeWord()), _options(options)
    {
        std::filesystem::create_directories(_folder);
        RoutineHandle loading =
            RoutineRunner::StartRoutine(Grid::ENV()->LoadClubSceneCoroutine(GameData::Instance().Arenas.at(2)));
        while (loading.IsRunning()) {
            Loop::Frame(1.0 / 30.0);
        }
        IMatchSession::SetCurrent(std::make_shared<Veteran>());
        _players = CharactersManager::Assembling_E.Add(
            [](SceneObject& character, PlayerCourtSides) { character.Add<ScriptedPlayer>(); });
        _commanders = Judge::MatchStarting.Add(
            [](const MatchStartingEventArgs& args) { args.TopCharacter->SetCommander(CommanderTypes::PluginAI); });
    }

    void SaveAll();

private:
    template <class Match = MatchInfo>
    std::shared_ptr<Match> NewMatch(MatchTypes type, bool hasSets)
    {
        auto match = std::make_shared<Match>();
        match->Type = type;
        match->IsTieBreakOnly = !hasSets;
        match->RngSeed = 11;
        match->PlayerData = MakePlayer("Lena Vogel");
        match->OpponentData = MakePlayer("Marcus");
        match->SetLocation(GameData::Instance().Arenas.at(2));
        return match;
    }

    /// `isPlayed`: by the computer; otherwise the player hesitates.
    void Play(const std::shared_ptr<MatchInfo>& match, bool isPlayed)
    {
        UIManager::CloseAllWindows();
        RoutineHandle beginning = RoutineRunner::StartRoutine(Begin(match));
        Until([&] { return !beginning.IsRunning(); });
        Player().SetCommander(isPlayed ? CommanderTypes::PluginAI : CommanderTypes::Human);
    }
    /// Within a frame: whoever played before must go first.
    static Routine Begin(std::shared_ptr<MatchInfo> match)
    {
        co_await NextFrame();
        Grid::ENV()->EnterPreMatchState(*match);
        MatchWorld::Play(match);
        Grid::ENV()->InitCourtView(*match);
    }
    Character& Player() { return *Grid::JDG()->BottomPlayer(); }

    template <class Condition>
    void Until(Condition condition)
    {
        constexpr int longest = 3600;
        for (int frame = 0; frame < longest && !condition(); ++frame) {
            Loop::Frame(1.0 / 30.0);
        }
    }
    void Wait(float seconds)
    {
        for (int frame = 0; frame < static_cast<int>(seconds * 30.0f); ++frame) {
            Loop::Frame(1.0 / 30.0);
        }
    }
    void UntilServe(PlayerCourtSides side = PlayerCourtSides::None)
    {
        Until([side] {
            const Judge& judge = *Grid::JDG();
            return judge.IsServing() && !judge.IsServeWaitAfterScore() &&
                   (side == PlayerCourtSides::None || judge.ServeSide() == side);
        });
    }
    /// Points that nobody has played.
    void Give(PlayerCourtSides side, int points)
    {
        for (int i = 0; i < points; ++i) {
            UntilServe();
            Grid::JDG()->DebugAddPoint(side);
        }
        UntilServe();
    }
    static void Click(std::string_view button)
    {
        if (SceneObject* object = SceneObject::Find(button)) {
            object->Get<Button>()->Click();
        }
    }
    void Save(const std::string& name)
    {
        Graphics::Screenshot().Save(_folder + "/" + name + ".png");
        std::puts(name.c_str());
        std::fflush(stdout);
    }

    std::string _folder;
    const Tools::Options& _options;
    Subscription _players;
    Subscription _commanders;
};

void Moments::SaveAll()
{
    using enum PlayerCourtSides;
    if (_options.IsWanted("boosts") || _options.IsWanted("countdown") || _options.IsWanted("pause")) {
        Play(NewMatch(MatchTypes::Friendly, false), false);
        UntilServe(BottomPlayer);
        Wait(0.7f);
        Save("serve");
        Click("Open");
        Wait(0.5f);
        Save("boosts");
        Click("BoostCard");
        Wait(0.5f);
        Save("boosts-chosen");
        Wait(4.7f);
        Save("countdown");
        Click("Pause");
        Wait(0.5f);
        Save("pause");
        Click("LeaveMatch");
        Wait(0.5f);
        Save("pause-leave");
        Click("Yes");
        Click("Resume");
        Wait(0.5f);
    }
    if (_options.IsWanted("rally")) {
        Play(NewMatch(MatchTypes::League, true), true);
        Player().Object().Get<BoostManager>()->SelectBoost(Player().PlayerData().Inventory.BoostCards().at(0));
        Until([&] { return Player().GameBehaviour().PowerShotController().State() == PowerShotStates::Recharging; });
        Wait(1.0f);
        Save("rally-charging");
        Until([&] { return Player().GameBehaviour().PowerShotController().State() == PowerShotStates::ReadyToUse; });
        Player().GameBehaviour().StaminaController().SetCustomStaminaValueNormalized(0.2f);
        Wait(0.2f);
        Save("rally-ready");
    }
    if (_options.IsWanted("boards")) {
        Play(NewMatch(MatchTypes::League, true), true);
        UntilServe();
        Save("boards");
        bool isDark = false;
        Subscription dark = Judge::ScreenBlackedOutEvent.Add([&] { isDark = true; });
        for (int change = 1; change <= 2; ++change) {
            Wait(10.0f);
            isDark = false;
            Until([&] { return isDark; });
            Tools::FilmStrip strip;
            for (int i = 0; i < 8; ++i) {
                strip.Take();
                Wait(0.2f);
            }
            strip.Save(_folder + "/boards-change-" + std::to_string(change) + ".png");
        }
    }
    if (_options.IsWanted("points")) {
        Play(NewMatch(MatchTypes::League, true), true);
        Judge& judge = *Grid::JDG();
        judge.DebugEndSetWithScore(6, 4);
        UntilServe(BottomPlayer);
        Give(TopPlayer, 3);
        Save("points-break");
        judge.DebugAddPoint(TopPlayer);
        Wait(1.0f);
        Save("points-game");
        Give(BottomPlayer, 3);
        Give(TopPlayer, 4);
        Wait(0.3f);
        Save("points-advantage");
        UntilServe();
        judge.DebugEndSetWithScore(4, 6);
        for (int game = 0; game < 5; ++game) {
            UntilServe();
            judge.DebugEndGameWithScore(4, 0);
        }
        Give(BottomPlayer, 3);
        Wait(0.3f);
        Save("points-match");
        judge.DebugAddPoint(BottomPlayer);
        Wait(1.6f);
        Save("points-won");
    }
    if (_options.IsWanted("race")) {
        auto race = NewMatch<ESportsMatchInfo>(MatchTypes::ESports, false);
        race->TimeLimit = 90.0f;
        race->CourtStampText = "HARBOUR RACE";
        Play(race, true);
        Grid::JDG()->PlayGorsefall();
        Until([] { return Grid::JDG()->Score().TotalScore() > 0; });
        Wait(0.3f);
        Save("race");
    }
    if (_options.IsWanted("training")) {
        Play(NewMatch<TrainingMatchInfo>(MatchTypes::Training, false), false);
        Wait(1.5f);
        Save("training");
        // Who lets balls go is told where to send the next one.
        Until([&] { return Player().Object().Get<AssistantAI>()->SuggestedShotAction() && !Grid::JDG()->IsServing(); });
        Wait(0.4f);
        Save("training-advice");
        Click("Assistant");
        Wait(0.5f);
        Save("training-assistant");
    }
    if (_options.IsWanted("free")) {
        Play(NewMatch(MatchTypes::Free, false), false);
        Player().SetCommander(CommanderTypes::Human);
        Wait(1.5f);
        Save("free-serve");
        auto serve = std::make_shared<ShotPoint>(Vector3{-2.0f, 0.0f, 5.0f}, ShotTypes::Serve);
        Player().GameBehaviour().SetNextHitPoint(serve);
        Wait(2.5f);
        Save("free-rally");
    }
    if (_options.IsWanted("gamepad")) {
        Play(NewMatch(MatchTypes::Friendly, false), false);
        UntilServe(BottomPlayer);
        Wait(0.7f);
        Gamepad::SetSticks({}, {0.6f, 0.6f});
        Wait(0.9f);
        Save("gamepad-serve");
        Gamepad::SetSticks({}, {});
    }
    if (_options.IsWanted("timing")) {
        Play(NewMatch(MatchTypes::Friendly, false), false);
        UntilServe(BottomPlayer);
        for (auto hand : {ShotHandTypes::Forehand, ShotHandTypes::Backhand}) {
            HitBallEventArgs shot;
            shot.ShotHandType = hand;
            shot.ShotPoint = std::make_shared<ShotPoint>();
            shot.ShotPoint->ShotPointTiming = TimingState::Perfect;
            float aside = hand == ShotHandTypes::Forehand ? 0.8f : -0.8f;
            shot.StartPos = Player().RootTransform().Position() + Vector3{aside, 1.0f, 0.0f};
            ShotTimingStep::Hit_E.Invoke(shot);
            Wait(0.3f);
            Save("timing-" + EnumName(hand));
        }
    }
    if (_options.IsWanted("review")) {
        Play(NewMatch(MatchTypes::Friendly, false), true);
        Until([] { return Grid::JDG()->IsServeWaitAfterScore(); });
        GameRecorder& recorder = *Grid::GMR();
        std::shared_ptr<Kestrune::Record> record = recorder.CurrentRecord();
        recorder.StopRecording();
        record->PlayFullRecording = true;
        recorder.ApplyIndicatorAction = true;
        int shots = 0;
        Subscription marks = AnimationReplayController::Indicator_E.Add(
            [&](const IndicatorAction&, const IndicatorAction* stroke) { shots += stroke ? 1 : 0; });
        ReplayMatch::Start(record);
        for (const char* moment : {"review-serve", "review-planned"}) {
            Until([&, before = shots] { return shots > before; });
            Wait(0.3f);
            Save(moment);
        }
        recorder.ApplyIndicatorAction = false;
    }
    if (_options.IsWanted("replay")) {
        Task<ReplayTypeDialogResult> asking = ReplayTypeDialog::ShowAsync(
            CompletedTask<std::shared_ptr<Kestrune::Record>>(std::make_shared<Kestrune::Record>()));
        Wait(0.5f);
        Save("replay-dialog");
    }
}

/// The player of this machine keeps his own settings.
struct OwnFolder
{
    OwnFolder()
    {
        std::filesystem::path kept = Folders::Data() / "cache";
        std::filesystem::create_directories(kept);
        std::filesystem::create_directories(folder);
        std::filesystem::create_directory_symlink(kept, folder / "cache");
        Folders::SetData(folder);
    }
    ~OwnFolder()
    {
        ProcessStateBase::ResetAll();
        std::error_code kept;
        std::filesystem::remove_all(folder, kept);
    }
    std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("matchpictures-" + std::to_string(getpid()));
};

} // namespace

int main(int count, char** words)
{
    Tools::Options options(count, words, "matchpictures FOLDER [--size WxH] [--language DE] [WORD…]",
                           {{"size", "540x960"}, {"language", "EN"}});
    try {
        OwnFolder own;
        Tools::OpenOffScreen(options);
        LocalizationManager::SetCurrentLanguage(LocalizationManager::StringToLanguage(options.Text("language")));
        PracticeMatch::Enter("Summer");
        Moments(options).SaveAll();
        return EXIT_SUCCESS;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return EXIT_FAILURE;
    }
}
