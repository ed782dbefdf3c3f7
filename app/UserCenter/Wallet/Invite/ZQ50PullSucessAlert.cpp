/*
 * Puts the offer over the key window and reports the user's choice through one callback. Closing
 * removes the view and passes true; receiving passes false and leaves the view up, so the owner
 * calls hideAlert when it is done.
 */
#include "app/UserCenter/Wallet/Invite/ZQ50PullSucessAlert.h"

#include "platform/core/Classes.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/input/DeskKeys.h"

REGISTER_CLASS(ZQ50PullSucessAlert)

ZQ50PullSucessAlert::ZQ50PullSucessAlert() : ZQXibView(UIScreen::mainScreen().bounds()) {
    loadView();
    setWayOut(*this, this, [this] { close(); });
    setAnswersByKeys(*this, receiveButton.get());
}

void ZQ50PullSucessAlert::showAlert(const QString& text, CallBack callBack) {
    // An empty callback doesn't clear one given earlier.
    if (callBack) buttonCallBack = std::move(callBack);
    textLabel->setText(text);
    if (UIWindow* window = UIApplication::sharedApplication().keyWindow()) window->addSubview(Ref(this));
}

void ZQ50PullSucessAlert::receive() {
    if (buttonCallBack) buttonCallBack(false);
}

void ZQ50PullSucessAlert::close() {
    hideAlert();
    if (buttonCallBack) buttonCallBack(true);
}

#include "moc_ZQ50PullSucessAlert.cpp"
