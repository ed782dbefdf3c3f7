#pragma once

#include "app/ZQFramework/Controller/ZQViewController.h"
#include "platform/ui/UITextField.h"

// sb://UserCenter/ZQLoginController, pushed or presented: signs in with an account and its password. The
// parameter "completion", QVariant::fromValue(Block(…)), runs after a login and before the page leaves.
class ZQLoginController : public ZQViewController, public UITextFieldDelegate {
    Q_OBJECT
    FIELD(Ref<UITextField>, accountField)
    FIELD(Ref<UITextField>, passwordField)
    FIELD(Ref<UIButton>, loginButton)
public:
    void buildUI() override;
    void viewWillAppear(bool animated) override;
    void viewDidAppear(bool animated) override;
    bool textFieldShouldReturn(UITextField* field) override;

    Q_SLOT void signIn();
    Q_SLOT void togglePassword(UIButton* eye);

private:
    bool isPresentedAlone();
    void finish();
    void leave();
};
