#pragma once

#include "engine/math/Vector2.h"
#include "engine/runtime/Event.h"
#include "engine/runtime/Routine.h"
#include "game/devtools/Newcomer.h"

#include <filesystem>
#include <optional>
#include <set>
#include <string>
#include <vector>

namespace Orvanne::Kestrune {

/// An evening with the game, played by itself through the screen alone: every button is touched where a player sees it.
/// His arm plays the match. A picture of each station is saved, upright and sideways, when there is a folder for them.
class Tour
{
public:
    explicit Tour(std::filesystem::path folder = {}, Newcomer::Manner manner = {.Clumsiness = 0.0f});

    /// From the icon: a new player, his first match of the league, what it was worth, and a better card.
    Routine Run();
    /// From the icon to the club; a new player makes himself first, and plays against the coach.
    Routine Arrive();
    /// Every club, with those who are there.
    Routine SeeClubs();
    /// Every lesson of the help and challenge of the coach, twice: they pay once.
    Routine SeeLessons();
    /// The exhibition's race, from its start screen to the next one.
    Routine PlayRace();
    /// More matches of the league, one after the other, from the club on. `IsOver` after the last one.
    Routine Play(int matches);
    /// The same with tournaments of the calendar, for which he needs a developer's rights: when there is nothing to
    /// join, he goes on to the next day, for a year at most.
    Routine PlayTournaments(int tournaments);

    /// A match that has begun already: from the way to the court to the last ball, and home.
    Routine PlayToEnd();
    /// A training match, from the club on.
    Routine Train();
    /// His arm doesn't play: whoever made the tour moves the finger in matches.
    void PlayByHand();

    bool IsOver() const { return _isOver; }
    int MatchesPlayed() const { return _matches; }
    int TournamentsPlayed() const { return static_cast<int>(_tournaments.size()); }
    /// Where he is, or what he waits for.
    const std::string& Station() const { return _station; }

    /// In pixels: the middle of the element with that name; none while nobody could touch it.
    static std::optional<Vector2> PlaceToTouch(std::string_view name);

private:
    Routine See(std::string station);
    Routine Save(std::string name);
    /// When it can be touched.
    Routine Touch(std::string element);
    Routine Tap(Vector2 place);
    Routine WaitForScreen(std::string id, std::string station);
    /// What the club offers by itself, until nothing is open.
    Routine TakeOffers();
    /// By touching that button. A gift may come just as he does: he takes it first.
    Routine Open(std::string window, std::string button);
    /// He goes where the hand leads. That may be a match: he plays it.
    Routine FollowHint();
    Routine PlayFirstMatch();
    /// He does what the hand shows, and reads what the coach says.
    Routine TakeLessons();
    Routine Copy(TutorialPointer::Gesture shown);
    Routine WaitForMatch();
    Routine WaitForResult(std::string station);
    /// From the club through a match to its result, and home.
    Routine PlayMatch(bool isShown, std::string button = "PlayButton");
    /// The first one that he hasn't played and can enter now, when there is one.
    Routine JoinTournament(bool& isJoined);
    /// He has no more time for it.
    Routine LeaveMatch();
    /// From the result.
    Routine GoHome(bool seesAll);
    /// The match again: its best points, what the coach has to say, then home.
    Routine SeeAgain(std::vector<std::string>& unseen);
    /// The player's window: a better skill, and the racket that he holds.
    Routine SeeCards();
    /// Each window of the menu.
    Routine LookAround();

    std::filesystem::path _folder;
    /// Nobody swipes: his own arm does.
    Subscription _arm;
    /// How he takes the lessons.
    Newcomer::Manner _manner;
    bool _isByHand = false;
    std::string _station = "start";
    int _number = 0;
    int _matches = 0;
    std::set<std::string> _tournaments;
    bool _isOver = false;
};

} // namespace Orvanne::Kestrune
