/*
 * Signs a user in from two text fields, then runs the caller's completion and removes the page.
 * signIn checks the fields and starts the login, finish follows its success, and leave takes the
 * page away by the way it came: dismissed, popped, or drawn out from under another page. Whenever
 * the page appears it first looks for a valid login, and leaves if there is one.
 */
#include "app/UserCenter/Login/ZQLoginController.h"

#include "app/Common/UserInfo.h"
#include "app/Services/Account/ZQLoginBusiness.h"
#include "app/Services/Posting/Draft.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Route/Scheme.h"
#include "platform/core/Classes.h"
#include "platform/ui/Look.h"
#include "platform/ui/UIBarButtonItem.h"
#include "platform/ui/UINavigationController.h"

REGISTER_CLASS(ZQLoginController)

namespace {
void askFor(UITextField& field) {
    ZQHUD::alertWithMessage(field.placeholder());
    field.becomeFirstResponder();
}
}

void ZQLoginController::buildUI() {
    ZQViewController::buildUI();
    view()->setBackgroundColor(Look::surface());
    accountField->setDelegate(this);
    passwordField->setDelegate(this);
    // A user whose token has become invalid still counts as logged in, so her account is filled in
    // and just the password remains to be typed.
    if (UserInfo::isUserLogin()) accountField->setText(UserInfo::sharedInstance().userId);
}

void ZQLoginController::viewWillAppear(bool animated) {
    ZQViewController::viewWillAppear(animated);
    // A page pushed onto others can be left by going back, so it gets no button of its own.
    if (!isPresentedAlone()) return;
    const auto cancel = make<UIBarButtonItem>();
    cancel->setTitle("取消");
    cancel->setTarget(this, [this](UIBarButtonItem*) {
        if (UserInfo::isUserTokenInvalid()) { // she might have signed in again
            // This has to be read before userLogout, as it depends on the user still being logged
            // in.
            const bool hidesText = UserInfo::isUserLogin() && Draft::isOneBeingWritten();
            UserInfo::userLogout();
            if (hidesText) ZQHUD::alertWithMessage("您写的内容已保留，重新登录后可继续编辑");
        }
        leave();
    });
    navigationItem()->setLeftBarButtonItem(cancel);
}

void ZQLoginController::viewDidAppear(bool animated) {
    ZQViewController::viewDidAppear(animated);
    // A login may have been made elsewhere while this page was covered. Otherwise the first field
    // still to be filled gets the keyboard.
    if (UserInfo::isUserLogin() && !UserInfo::isUserTokenInvalid()) return leave();
    (accountField->text().isEmpty() ? accountField : passwordField)->becomeFirstResponder();
}

bool ZQLoginController::textFieldShouldReturn(UITextField* field) {
    if (field == accountField.get())
        passwordField->becomeFirstResponder();
    else
        signIn();
    // The key has been dealt with above, so the field's default handling is declined.
    return false;
}

void ZQLoginController::togglePassword(UIButton* eye) {
    eye->setSelected(!eye->isSelected());
    // A selected eye means that the password is readable.
    passwordField->setSecureTextEntry(!eye->isSelected());
}

void ZQLoginController::signIn() {
    // The keyboard's return key leads here as well, past the button, so its disabled state must
    // also stop a second login from there.
    if (!loginButton->isEnabled()) return;
    const QString account = accountField->text().trimmed();
    if (account.isEmpty()) return askFor(*accountField);
    if (passwordField->text().isEmpty()) return askFor(*passwordField);
    view()->endEditing(true);
    const auto login = ZQLoginBusiness::signIn(account, passwordField->text());
    // Success goes on to finish; a failure is handled by the separate continuation below.
    disableWhile(loginButton, coverScreenWhile(this, login)).then(this, [this](Nothing) { finish(); });
    login.continueWith(this, [this](const AsyncTask<>& task) {
        // Without the second test, a failure that arrives after the page has gone would call up
        // the keyboard.
        if (task.succeeded() || !isOnScreen()) return;
        passwordField->becomeFirstResponder(); // mostly it is wrong, and another takes its place
        passwordField->setSelectedTextRange({0, passwordField->text().size()});
    });
}

void ZQLoginController::finish() {
    // The field is emptied before the caller's code runs, as that may put another page on top of
    // this one.
    passwordField->setText({});
    // A missing parameter gives an empty Block, which tests false and is skipped.
    if (const Block completion = params(*this)["completion"].value<Block>()) completion();
    leave();
}

// Without a navigation controller it is enough to be presented. Inside one the page must also be
// the first of the stack, or dismissing would take the pages below it away too.
bool ZQLoginController::isPresentedAlone() {
    UINavigationController* stack = navigationController();
    if (!stack) return presentingViewController();
    return stack->presentingViewController() && stack->viewControllers().first().get() == this;
}

// A page that the completion has pushed stays.
void ZQLoginController::leave() {
    if (isPresentedAlone()) return dismissViewController(true);
    UINavigationController* stack = navigationController();
    if (!stack) return;
    // Popping removes the top page, whichever it is, so it is right only while this one is on top.
    // Otherwise the page is cut out of the stack without animation: [A, login, B] becomes [A, B].
    if (stack->topViewController() == this) return void(stack->popViewController(true));
    auto others = stack->viewControllers();
    others.removeAll(Ref<UIViewController>(this));
    stack->setViewControllers(others, false);
}

#include "moc_ZQLoginController.cpp"
