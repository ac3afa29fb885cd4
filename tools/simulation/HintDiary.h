#pragma once

#include "engine/data/EnumNames.h"
#include "engine/graphics/Graphics.h"
#include "engine/runtime/Loop.h"
#include "engine/runtime/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "game/backend/IBackend.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Progress.h"
#include "game/data/rules/Seasons.h"
#include "game/data/rules/Upgrades.h"
#include "game/data/tables/GameData.h"
#include "game/devtools/Newcomer.h"
#include "game/match/testing/Finger.h"
#include "game/player/CardCommands.h"
#include "game/player/PlayerController.h"
#include "game/player/RewardCommands.h"
#include "game/player/SeasonExceptions.h"
#include "game/tutorial/LessonTime.h"
#include "game/tutorial/TutorialBasicStep.h"
#include "game/tutorial/TutorialManager.h"
#include "game/ui/framework/Reach.h"
#include "game/ui/framework/UIManager.h"

#include <csignal>
#include <cstdio>
#include <filesystem>
#include <map>
#include <unistd.h>

namespace Orvanne::Kestrune {

/// A person who plays himself, does what hints ask for, and writes down which of them he got.
class HintDiary
{
public:
    /// With a folder there is a picture of each hint in a match, upright and sideways, when it comes for the first
    /// time.
    HintDiary(int seed, float clumsiness, std::filesystem::path pictures)
        : _pictures(std::move(pictures)), _random(seed), _finger(seed, clumsiness),
          _newcomer(seed, {.Clumsiness = clumsiness})
    {
        _steps = TutorialManager::StepClosed.Add([this](const TutorialStepEventArgs& args) {
            if (static_cast<int>(args.Step.StepId()) < 200 || args.Step.Info().Report != "") {
                Entry& entry = _entries[EnumName(args.Step.StepId())];
                ++entry.times;
                entry.followed += !args.IsSkipped;
                entry.first = entry.first == 0 ? _evening : entry.first;
                entry.matches.push_back(_match);
            }
        });
        _finger.SetWhims({.Lob = 0.04f});
        _windows = UIWindow::WindowOpened.Add([this](UIWindow& window) {
            std::vector<int>& evenings = _seen[window.Name()];
            if (evenings.empty() || evenings.back() != _evening) {
                evenings.push_back(_evening);
            }
        });
        _matches = Judge::MatchStarted.Add([this](const MatchStartEventArgs&) {
            ++_match;
            _isLeaving = false;
        });
    }

    /// The game dies a second after this hint has come: a name of `TutorialStepId`.
    void DieIn(std::string hint) { _lastHint = std::move(hint); }

    /// Before he goes to bed he takes what waits for him, and upgrades what he can.
    void EndEvening()
    {
        ++_evening;
        PlayerData& player = *Grid::PLC()->PlayerData();
        int64_t now = Grid::PLC()->CalendarTime();
        for (const SeasonLevel& step : player.Season.Levels) {
            if (now < player.Season.EndTime && PlayerDataUtility::CanCollectSeasonReward(player, step, false, now)) {
                TakeSeasonReward(step.Level);
            }
        }
        for (const RatingLevel& step : player.Season.RatingLevels) {
            if (step.IsUnlocked && !step.IsRatingReward && !step.IsRewardClaimed()) {
                Commands::CollectRatingReward(step.Level);
            }
        }
        for (const auto& achievement : GameData::Instance().Achievements) {
            if (PlayerDataUtility::IsAchievementReady(player, *achievement)) {
                Commands::ClaimAchievementReward(achievement);
            }
        }
        for (const auto& skill : UserParametrInfo::UserVisualParams()) {
            bool isAlone = !PlayerDataUtility::FirstSkillToUpgrade(player); // the first one with his coach
            if (skill->IsUpgradable && isAlone &&
                PlayerDataUtility::CanUpgrade(player, player.Skills.GetCard(skill->Type))) {
                Commands::UpgradeSkill(skill->Type);
            }
        }
        std::vector<int> gear;
        for (const auto& card : player.Inventory.EquipmentCards()) {
            gear.push_back(card->Card->Id);
        }
        for (int id : gear) {
            bool isAlone = !PlayerDataUtility::FirstGearToUpgrade(player);
            if (isAlone && PlayerDataUtility::CanUpgrade(player, *player.Inventory.FindCard(id))) {
                Commands::UpgradeEquipment(id);
            }
        }
        while (Grid::Backend().HasRunningRequest()) {
            Loop::Frame(1.0 / 30.0);
            usleep(300);
        }
    }

    /// Instead of the game's own.
    void Frame()
    {
        const Judge* judge = Grid::JDG();
        bool isPlaying = judge && judge->IsMatchPlaying() && !IsLesson(judge->OngoingMatchType()) &&
                         judge->BottomPlayer()->CommanderType() == CommanderTypes::Human;
        float frame = isPlaying ? 1.0f / 60.0f : 1.0f / 30.0f;
        if (isPlaying) {
            Note();
            Play(frame);
        }
        Loop::Frame(frame);
        const TutorialBasicStep* step = TutorialManager::Instance().OpenedStep();
        _lastSeconds += step && EnumName(step->StepId()) == _lastHint ? frame : 0.0f;
        if (_lastSeconds > 1.0f) {
            std::fflush(stdout);
            std::raise(SIGKILL);
        }
    }

    /// Why nothing goes on.
    std::string Doing() const
    {
        const Box* pause = Reach::Find("Pause");
        return std::string(_isLeaving ? "; he wants to leave" : "") + (pause ? "" : " and can't pause") +
               (TutorialPointer::IsVisible() ? "; the hand shows " + TutorialPointer::Words().Source() : "; no hand") +
               (_finger.IsDown() || _newcomer.IsDown() ? "; a finger is down" : "");
    }

    void Print() const
    {
        std::printf("Player level %d, left in the midst of a hint %d times\n", Grid::PLC()->PlayerData()->Level,
                    _timesLeft);
        std::printf("%-42s %6s %9s %14s  %s\n", "hint", "came", "followed", "first evening", "in matches");
        for (const auto& [name, entry] : _entries) {
            std::string matches;
            for (int match : entry.matches) {
                matches += std::to_string(match) + " ";
            }
            std::printf("%-42s %6d %9d %14d  %s\n", name.c_str(), entry.times, entry.followed, entry.first,
                        matches.c_str());
        }
        std::puts("window                                     seen on evening");
        for (const auto& [name, evenings] : _seen) {
            std::string list;
            for (int evening : evenings) {
                list += std::to_string(evening) + " ";
            }
            std::printf("%-42s %s\n", name.c_str(), list.c_str());
        }
    }

private:
    struct Entry
    {
        int times = 0;
        int followed = 0;
        int first = 0;
        std::vector<int> matches;
    };

    /// The season may have ended this evening: the game hears of it by the answer.
    static Task<> TakeSeasonReward(int step)
    {
        try {
            Task<RewardData> taking = Commands::CollectSeasonLevelReward(step, false);
            co_await taking;
        } catch (const SeasonExpiredException&) {
        }
    }

    void Play(float frame)
    {
        if (_finger.IsDown()) {
            _finger.Touch(frame);
        } else if (_isLeaving) {
            Leave(frame);
        } else if (TutorialManager::Instance().isOpenedStepsExist() || _newcomer.IsDown()) {
            _newcomer.Frame(frame);
        } else {
            _finger.Touch(frame);
        }
    }

    /// Now and then he has had enough, and goes while the coach waits for him.
    void Leave(float frame)
    {
        _patience -= frame;
        for (const char* button : {"No", "LeaveMatch", "Pause"}) {
            const Box* box = _patience < 0.0f && !_leaver.IsDown() ? Reach::Find(button) : nullptr;
            if (box) {
                Vector2 place = box->Area().Center() * Canvas::Scale();
                _leaver.Begin({place, place});
                _patience = 1.0f;
            }
        }
        if (_leaver.IsDown()) {
            _leaver.Frame(frame);
        }
    }

    /// Hints of the hand alone are called by what it says.
    void Note()
    {
        std::string hint;
        if (const TutorialBasicStep* step = TutorialManager::Instance().OpenedStep()) {
            hint = TutorialPointer::IsVisible() || UIManager::IsAnyWindowOpened() ? EnumName(step->StepId()) : "";
        } else if (TutorialPointer::IsVisible()) {
            hint = "hand: " + TutorialPointer::Words().Source();
        }
        if (std::exchange(_shown, hint) == hint || hint.empty()) {
            return;
        }
        if (hint.starts_with("hand")) {
            Entry& entry = _entries[hint];
            entry.first = entry.first == 0 ? _evening : entry.first;
            ++entry.times;
            entry.matches.push_back(_match);
        }
        constexpr float seldom = 0.05f;
        _isLeaving = !hint.starts_with("hand") && !UIManager::IsAnyWindowOpened() && _random.Value() < seldom;
        _timesLeft += _isLeaving;
        if (!_pictures.empty() && !std::exchange(_isPictured[hint], true)) {
            Picture(hint);
        }
    }

    /// The match waits meanwhile.
    void Picture(const std::string& hint)
    {
        LessonTime still(0.0f);
        int narrow = std::min(Screen::Width(), Screen::Height());
        int wide = std::max(Screen::Width(), Screen::Height());
        for (bool isSideways : {true, false}) {
            Screen::SetSize(isSideways ? wide : narrow, isSideways ? narrow : wide);
            constexpr int frames = 45;
            for (int i = 0; i < frames; ++i) {
                Graphics::IsDrawing() = i > frames - 6;
                Loop::Frame(1.0 / 60.0);
            }
            Graphics::Screenshot().Save(_pictures / ("match-" + hint + (isSideways ? "-sideways.png" : ".png")));
        }
        Graphics::IsDrawing() = false;
    }

    std::filesystem::path _pictures;
    UniformRandom _random;
    Finger _finger;
    Newcomer _newcomer;
    Subscription _steps;
    Subscription _matches;
    Subscription _windows;
    std::map<std::string, Entry> _entries;
    std::map<std::string, std::vector<int>> _seen;
    std::map<std::string, bool> _isPictured;
    std::string _shown;
    int _evening = 1;
    int _match = 0;
    Newcomer _leaver{1, {.Clumsiness = 0.0f}};
    std::string _lastHint;
    float _lastSeconds = 0.0f;
    bool _isLeaving = false;
    int _timesLeft = 0;
    float _patience = 0.0f;
};

} // namespace Orvanne::Kestrune
