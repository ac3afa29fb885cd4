#pragma once

#include "engine/ui/ListView.h"
#include "game/data/tables/LocationInfo.h"

namespace Orvanne {
class Label;
}

namespace Orvanne::Kestrune {

class CourtPicture;

/// A court where the player may be at home.
class ClubCardItem final : public ListItem<std::shared_ptr<const LocationInfo>>
{
public:
    static void Describe(Fields& fields);

private:
    void OnSetData() override;
    void OnSelected(bool isSelected) override;

    Ref<CourtPicture> _picture;
    Ref<Label> _name;
    Ref<SceneObject> _mark;
    Ref<SceneObject> _home;
};

/// The club's page of courts. Who has a clan plays where his clan does.
class ClubTab final : public Component
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;

private:
    const std::shared_ptr<const LocationInfo>& Selected() const;
    void OnSelected();
    void Refresh();
    void OnChooseClicked();

    Ref<ListView> _clubs;
    Ref<Label> _description;
    Ref<Button> _apply;
    ContentList<LocationInfo> _locations;
};

} // namespace Orvanne::Kestrune
