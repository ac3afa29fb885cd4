#pragma once

#include "engine/runtime/Event.h"
#include "game/match/characters/CharacterTypes.h"
#include "game/match/rules/HiddenHelp.h"

#include <string>
#include <string_view>
#include <vector>

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

class Character;

/// Who commands one character, and how.
struct CharacterCommanderSettings
{
    CommanderTypes CommanderType = CommanderTypes::Human;
    /// His learning agent learns from the human.
    bool LearnAC = false;
    /// Marks show where he hits and goes.
    bool DisplayActionPoints = true;
    /// The knowledge file of his agent.
    std::string KnowledgeFileStatus = "NOT Loaded";
    bool IsGraphAgeEnabled = false;
    bool IsRLEnabled = false;
    /// By skill: what a coach or a ready-made player has on top of his cards. None in old recordings.
    std::vector<int> SkillCorrections;

    static CharacterCommanderSettings Of(Character& character);
    static void Describe(Fields& fields);

private:
    std::string CommanderName() const;
    void SetCommanderName(std::string_view name);
};

/// Who commands both characters. Every recording has it as a text, so that it can be played again in the same way.
struct DevelopmentMenuSettings
{
    struct AISettings
    {
        CharacterCommanderSettings TopPlayerSettings;
        CharacterCommanderSettings BottomPlayerSettings;
        static void Describe(Fields& fields);
    };
    AISettings AISettingsState;

    struct ShotCircles
    {
        bool IsBottomCharacterUseShotCircle = false;
        bool IsTopCharacterUseShotCircle = false;
        static void Describe(Fields& fields);
    };
    ShotCircles ShotCircleControllerState;

    /// None in old recordings.
    bool IsHelpKnown = false;
    Kestrune::HiddenHelp HiddenHelp;

    /// Whoever shows marks in the match says whose.
    static inline StaticEvent<AISettings&> Taken_E;
    static DevelopmentMenuSettings Of(Character& bottom, Character& top);
    /// What a text doesn't name stays as it is in a new one; so does everything when it can't be read.
    static DevelopmentMenuSettings Parse(std::string_view text);
    std::string ToString() const;
    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
