/*
 * Queues questions and shows them one by one while the tabs are in sight. askNextInTurn() drives
 * the queue: it runs when a question is added or destroyed, when navigation comes back and when
 * the wait for an opening page ends. putQuestionsOff() returns an open question to the head of the
 * queue and starts that wait.
 */
#include "app/ZQ50UI/Popup/AskingInTurn.h"

#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQ50UI/Popup/UncoverPages.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/navigation/Notifications.h"

#include <QPointer>

namespace {
constexpr double openingTime = 2; // after which a page from outside is there

QList<Question> waitingQuestions;
Question lastAsked;
QPointer<Object> openQuestion; // it keeps itself until it is answered
bool isPageOpening = false;

bool areTabsInSight() {
    const UINavigationController* navigation = ZQRoute::route().navigationController();
    return !isPageOpening && !isScreenCovered() && (!navigation || navigation->viewControllers().size() < 2);
}

void show(const Question& ask) {
    lastAsked = ask;
    const Ref<Object> question = ask();
    openQuestion = question.get();
    // Qt clears the QPointers before it sends destroyed(), so askNextInTurn() already finds
    // openQuestion empty.
    if (question) QObject::connect(question.get(), &QObject::destroyed, askNextInTurn);
}

// False when it has just been answered.
bool takeBack(Object& question) {
    if (auto* alert = qobject_cast<UIAlertView*>(&question)) {
        if (!alert->isVisible()) return false;
        withdraw(alert);
    } else if (auto* popup = qobject_cast<PopupController*>(&question)) {
        const QSignalBlocker unheard(popup); // nobody has closed it
        popup->dismissPopupControllerAnimated(false);
        return !popup->isPresented();
    } else if (auto* view = qobject_cast<UIView*>(&question))
        view->removeFromSuperview();
    return true;
}
}

void askNextInTurn() {
    // A question that returns nullptr leaves openQuestion empty, and the loop goes on to the next
    // one.
    while (!openQuestion && !waitingQuestions.isEmpty() && areTabsInSight())
        show(waitingQuestions.takeFirst());
}

void askInTurn(const Question& ask) {
    [[maybe_unused]] static const Subscription returns = NotificationCenter::shared().addObserver(
        nullptr, NavigationCameBackNotification, [](const Notification&) { askNextInTurn(); });
    waitingQuestions << ask;
    askNextInTurn();
}

void askAtOnce(const Question& ask) {
    // Must come before show(), which overwrites lastAsked and openQuestion.
    putQuestionsOff();
    show(ask);
}

void putQuestionsOff() {
    if (openQuestion && takeBack(*openQuestion)) waitingQuestions.prepend(lastAsked);
    openQuestion = nullptr;
    isPageOpening = true;
    static Subscription opened;
    // Each call starts the wait anew: after calls at 0 and 1.5 seconds the queue moves again at
    // 3.5.
    opened.cancel();
    opened = mainQueueAfter(openingTime, nullptr, [] {
        isPageOpening = false;
        askNextInTurn();
    });
}
