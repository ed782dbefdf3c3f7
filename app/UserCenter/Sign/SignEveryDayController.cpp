/*
 * Shows the run of sign-in days and the points, and signs the user in for today. The state and the
 * points are loaded by separate requests, so either can arrive first or fail alone. The stored
 * state and the answer to a sign-in both end in showDays, which draws the marks and the button.
 */
#include "app/UserCenter/Sign/SignEveryDayController.h"

#include "app/Common/SignInFirst.h"
#include "app/Common/UserInfo.h"
#include "app/UserCenter/Sign/SignNotification.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/NewDay.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/UIApplication.h"

REGISTER_CLASS(SignEveryDayController)

void SignEveryDayController::buildUI() {
    ZQViewController::buildUI();
    reminderSwitch->setOn(SignNotification::isRegistered());
    // The page can stay open overnight or in the background, and then its count and button are out
    // of date.
    for (const QString& name : {UIApplicationWillEnterForegroundNotification, NewDayNotification})
        NotificationCenter::shared().addObserver(this, name, [this](const Notification&) { loadData({}); });
}

void SignEveryDayController::viewWillAppear(bool animated) {
    ZQViewController::viewWillAppear(animated);
    loadData({});
}

void SignEveryDayController::loadData(const QVariant&) {
    // For a guest nothing is asked, and the labels keep what they show.
    if (!UserInfo::isUserLogin()) return;
    loadPoints();
    showLoadingWhile(this, signinBusiness->checkSigninState())
        .continueWith(this, [this](const AsyncTask<>& check) {
            // Runs after success too, so an earlier error is replaced. After a failure the days
            // shown before stay.
            setError(check.takeError());
            if (check.succeeded()) showState();
        });
}

void SignEveryDayController::showState() {
    const auto state = signinBusiness->stateModel();
    showDays(state->continueDays, state->isSign == 1, state->nextTips);
}

void SignEveryDayController::loadPoints() {
    infoBusiness->getPersonalInfo().then(this, [this](Nothing) {
        pointsLabel->setText(
            QString("我的积分 %1").arg(infoBusiness->personalInfoRequest()->model->integral));
    });
}

void SignEveryDayController::showDays(qint64 days, bool hasSignedToday, const QString& buttonTitle) {
    daysLabel->setText(QString::number(days));
    // The number of marks is the divisor below, so the list must not be empty.
    const qint64 week = dayMarks.size();
    // With 7 marks and today signed, day 7 fills all of them and day 8 only the first. Before
    // today's sign-in, 7 days give 0, as a new week begins.
    const qint64 daysThisWeek = hasSignedToday ? (days - 1) % week + 1 : days % week;
    for (qint64 day = 0; day < week; ++day) {
        const QString open = day == week - 1 ? "sign_day_bells" : "sign_day_open";
        dayMarks[day]->setImage(UIImage::imageNamed(day < daysThisWeek ? "sign_day_done" : open));
    }
    signButton->setTitle(buttonTitle);
    signButton->setEnabled(!hasSignedToday);
    signButton->setAlpha(hasSignedToday ? 0.5 : 1);
}

void SignEveryDayController::signin() {
    if (!isSignedInOrLogIn()) return;
    const AsyncTask<> signing = keepWhile(this, showLoadingWhile(this, signinBusiness->signin()));
    // Asking for the state shows whether the sign-in has counted, and so whether the button stays
    // enabled.
    signing.continueWithError(this, [this](const AsyncTask<>&) { // it may have counted all the same
        signinBusiness->checkSigninState().then(this, [this](Nothing) {
            showState();
            loadPoints();
        });
    });
    signing.then(this, [this](Nothing) {
        const auto result = signinBusiness->signinModel();
        // Success itself means that today is signed, so the state isn't asked for again.
        showDays(result->continueDays, true, result->nextTips);
        ZQHUD::alertWithMessage(result->tips);
        loadPoints();
    });
}

void SignEveryDayController::switchReminder() {
    SignNotification::registerLocalNotification(reminderSwitch->isOn());
}

#include "moc_SignEveryDayController.cpp"
