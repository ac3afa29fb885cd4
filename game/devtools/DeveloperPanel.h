#pragma once

#include "game/devtools/PanelRows.h"

#include <memory>
#include <string_view>

namespace Orvanne::Kestrune {

class Notification;

/// A page of the developer menu: one class in one file, which nobody has to know. It lists what there is to see and to
/// do:
///
///     class BallPanel final : public DeveloperPanel
///     {
///         void List(PanelRows& rows) override
///         {
///             rows.Slider("Size", BallMotion::BallSizeCoeff, 0.5f, 4.0f);
///         }
///     };
///     const DeveloperPanelType<BallPanel> ballPanelType("Match", "Ball");
///
/// Members keep what is written for the next time. A function that waits is a `Task<>`.
class DeveloperPanel : public std::enable_shared_from_this<DeveloperPanel>
{
public:
    virtual ~DeveloperPanel() = default;

    virtual void List(PanelRows& rows) = 0;
    /// The developer comes to it.
    virtual void Opened() {}

protected:
    /// No match is played or about to begin. Says so otherwise.
    static bool IsInClub(PanelRows& rows);
    /// To the club, with nothing open.
    static void GoHome();
    /// There, as if it were news for the player. It brings him nothing.
    static void Show(std::shared_ptr<Notification> notification);
};

class DeveloperPanelTypeBase
{
public:
    const std::string& Group() const { return _group; }
    const std::string& Name() const { return _name; }
    /// Made when it is first asked for.
    DeveloperPanel& Panel() const;

    /// By their groups and names; none for other players.
    static std::vector<const DeveloperPanelTypeBase*> All();
    /// None when there is no such panel.
    static const DeveloperPanelTypeBase* Find(std::string_view name);

protected:
    DeveloperPanelTypeBase(std::string group, std::string name, std::shared_ptr<DeveloperPanel> (*make)());
    ~DeveloperPanelTypeBase() = default;

private:
    std::string _group;
    std::string _name;
    std::shared_ptr<DeveloperPanel> (*_make)();
};

/// One line in a panel's file puts it into the menu.
template <class T>
class DeveloperPanelType final : DeveloperPanelTypeBase
{
public:
    DeveloperPanelType(std::string group, std::string name)
        : DeveloperPanelTypeBase(std::move(group), std::move(name),
                                 []() -> std::shared_ptr<DeveloperPanel> { return std::make_shared<T>(); })
    {
    }
};

} // namespace Orvanne::Kestrune
