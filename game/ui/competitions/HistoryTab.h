#pragma once

#include "engine/runtime/Task.h"
#include "engine/ui/ListView.h"
#include "game/competitions/ResultRow.h"

namespace Orvanne {
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class TournamentCompareView;

class ResultHeading final : public ListItem<ResultRow>
{
public:
    static void Describe(Fields& fields);
    bool CanBeChosen() const override { return false; }

private:
    void OnSetData() override;

    Ref<Label> _text;
};

/// A match with its score. One with a recording can be watched.
class MatchResultRow final : public ListItem<ResultRow>
{
public:
    static void Describe(Fields& fields);

private:
    void OnSetData() override;

    Ref<SceneObject> _tile;
    Ref<Label> _text;
    Ref<Label> _number;
    Ref<SceneObject> _replay;
};

/// A league or tournament that is over, with its place and cup.
class CompetitionResultRow final : public ListItem<ResultRow>
{
public:
    static void Describe(Fields& fields);

private:
    void OnSetData() override;

    Ref<SceneObject> _cup;
    Ref<Label> _text;
    Ref<Label> _date;
    Ref<Label> _number;
};

class CupsResultRow final : public ListItem<ResultRow>
{
public:
    static void Describe(Fields& fields);

private:
    void OnSetData() override;

    Ref<Label> _title;
    Ref<TournamentCompareView> _cups;
};

/// The page of the player's results.
class HistoryTab final : public Component
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;

private:
    void Refresh();
    void OnItemClicked(ListItemBase& item);
    void OnResetLeagueClicked();
    Task<> ResetLeague();

    Ref<ListView> _results;
    Ref<SceneObject> _nothing;
    Ref<SceneObject> _reset;
};

} // namespace Orvanne::Kestrune
