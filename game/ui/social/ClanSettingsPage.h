#pragma once

#include "engine/runtime/Task.h"
#include "game/data/profile/ClanInfo.h"
#include "game/ui/framework/UIWindow.h"

namespace Orvanne {
class Button;
class CustomInputField;
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class FieldShape;
class PriceView;

/// What a clan is called, what it says of itself and whom it takes. Base of the pages where that is written.
class ClanFormPage : public UIWindow
{
public:
    static void Describe(Fields& fields);

    void Frame() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

protected:
    void Fill(const ClanInfo& clan);
    static CustomInputField& InputOf(const Ref<FieldShape>& field);
    int MinRating() const;
    /// Names and texts that nobody may read are shown where they were written; of other troubles the player is told.
    Task<> Send(Task<> sending);
    virtual bool MayApply() const { return true; }

    Ref<FieldShape> _name;
    Ref<FieldShape> _description;
    Ref<FieldShape> _rating;
    Ref<Button> _applyButton;
    Ref<Label> _penaltyTimerText;
    bool _isSending = false;
};

/// Founds one.
class CreateClanPage final : public ClanFormPage
{
public:
    static void Describe(Fields& fields);

    void OnOpened() override;

private:
    void Create();
    Task<> RunCreate(std::string name, std::string description, int minRating);

    Ref<PriceView> _priceView;
    bool _isFounded = false;
};

/// Changes the player's own. Who doesn't lead it reads it.
class ClanSettingsPage final : public ClanFormPage
{
public:
    static void Describe(Fields& fields);
    static void Show(std::shared_ptr<ClanInfo> clan);

private:
    bool MayApply() const override;
    void Apply();

    std::shared_ptr<ClanInfo> _clanInfo;
    Ref<SceneObject> _leaderOnly;
};

} // namespace Orvanne::Kestrune
