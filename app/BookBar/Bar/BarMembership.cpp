/*
 * Carries out what the user does about membership of the bar that setBar was given: join, quit,
 * and apply to be master. The face of the join button decides what a press means, and isBarMember
 * holds the last confirmed state, to which the button returns when a request fails. A success is
 * written into the shared bar record and then announced. setBar must come before joining, quitting
 * or applying, as these use the bar unchecked.
 */
#include "app/BookBar/Bar/BarMembership.h"

#include "app/BookBar/Bar/ApplyBarMasterController.h"
#include "app/BookBar/Bar/BarLinks.h"
#include "app/BookBar/Bar/BarStanding.h"
#include "app/Common/SignInFirst.h"
#include "app/Common/UserInfo.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Log.h"
#include "platform/core/NotificationCenter.h"

BarMembership::BarMembership(UIViewController& page, const Ref<JoinButton>& joinButton)
    : page(page), joinButton(joinButton) {
    connect(checkBusiness.get(), &BarListBusiness::isBarMemberChanged, this,
            [this] { setIsBarMember(checkBusiness->isBarMember()); });
}

void BarMembership::setBar(const Ref<BarDetailInfoModel>& shown, const QString& itsBook) {
    bar = shown;
    bookID = itsBook;
    // A status that isMember does not know keeps what was known before, perhaps from check().
    setIsBarMember(BarStanding::isMember(*bar).value_or(isBarMember));
}

bool BarMembership::isBarManager() const {
    // False while no bar is set and for a bar without a master.
    return bar && bar->userBaseInfo && UserInfo::isMe(bar->userBaseInfo->pubCustId);
}

void BarMembership::setIsBarMember(bool isMember) {
    isBarMember = isMember;
    joinButton->showMembership(isMember);
}

void BarMembership::joinOrQuitBookBar() {
    if (!isSignedInOrLogIn()) return;
    // The first press of a member only turns the face to Quit; the second one, on that face, sends
    // the request, unless the user is the bar's master.
    if (joinButton->face() == JoinButton::Joined)
        joinButton->setFace(JoinButton::Quit);
    else if (joinButton->face() == JoinButton::Join)
        joinBarRequestWithActionType(BarMemberAction::Join);
    else if (isBarManager())
        ZQHUD::alertWithMessage("吧主不能退出吧~", page.view());
    else
        joinBarRequestWithActionType(BarMemberAction::Quit);
}

AsyncTask<> BarMembership::joinBarRequestWithActionType(BarMemberAction action) {
    const bool joins = action == BarMemberAction::Join;
    checkBusiness->stopAsking("member"); // its answer would be from before
    // The button changes before the server has answered. If the request fails, the handler at the
    // end sets it back by isBarMember, which changes only on success.
    joinButton->showMembership(joins);
    return keepWhile(&page, joinBusiness->joinBarRequestWithActionType(action, bar->barId))
        .then(this,
              [this, joins](Nothing) {
                  hasQuit = !joins;
                  setIsBarMember(joins);
                  // The record is changed before the announcement, so that observers who read the
                  // bar find the new status and count. hasQuit above remembers a quit until the
                  // next join or publication.
                  BarStanding::setMember(*bar, joins);
                  BarLinks::announce(joins ? JoinBarSuccessNotification : QuiteBarSuccessNotification, bar,
                                     bookID);
              })
        .continueWithError(this, [this](const AsyncTask<>&) { joinButton->showMembership(isBarMember); });
}

void BarMembership::joinBarSuccessNotification() {
    // The flag is cleared as it is read, so several posts after one quit announce the member once.
    if (std::exchange(hasQuit, false)) NotificationCenter::shared().post(JoinBarSuccessNotification);
}

void BarMembership::applyForBarManager() {
    constexpr int leastLevel = 10;
    if (!isSignedInOrLogIn()) return;
    // After the offer is accepted and the join has succeeded, applyForBarManager runs again from
    // the top, now with isBarMember true, and goes on to the level.
    if (!isBarMember) return offerToJoinFirst();
    const auto person = UserInfo::sharedInstance().personalInfo;
    // toInt gives 0 for text that is no number, which counts as too low. A level of 9 is turned
    // away, 10 opens the form.
    if (!person)
        LogDebug("请前去个人中心确认您已达到10级~~~");
    else if (person->level.toInt() < leastLevel)
        ZQHUD::alertWithMessage("亲，要到10级后才可申请吧主，快去升级，加油！");
    else
        openApplication();
}

void BarMembership::offerToJoinFirst() {
    const auto join = [this] {
        joinBarRequestWithActionType(BarMemberAction::Join).then(this, [this](Nothing) {
            if (page.isOnScreen()) applyForBarManager(); // else one has gone on to something else
        });
    };
    askOnSheet(this, "加入吧后才能申请吧主哦", {{"确定", join}, {"取消"}});
}

void BarMembership::openApplication() {
    const auto form = make<ApplyBarMasterController>();
    form->barID = bar->barId;
    // The form may outlive this object, so the block holds a QPointer, which is null once the
    // object is gone.
    form->applyBarMasterBlock = [self = QPointer(this)] {
        if (!self) return;
        // The new status makes the header show the application as pending; applied() tells the
        // page to draw the header again.
        self->bar->memberStatus = BarStanding::applicant;
        emit self->applied();
    };
    ZQRoute::route().pushView(form);
}

#include "moc_BarMembership.cpp"
