#pragma once

#include "game/ui/framework/UIScreen.h"

namespace Orvanne {
class CustomInputField;
class Label;
}

namespace Orvanne::Kestrune {

/// Who has logged out says as whom he goes on: with a name and a password of this game, by another service, or as this
/// device's own player. Only developers log out.
class AccountScreen final : public UIScreen
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;

private:
    void OnPlay();
    void OnOwnPlayer();
    void LogInBy(const std::string& service);
    void NextServer();
    void ShowServer();

    Ref<CustomInputField> _login;
    Ref<CustomInputField> _password;
    Ref<Label> _server;
    int _serverId = 0;
};

} // namespace Orvanne::Kestrune
