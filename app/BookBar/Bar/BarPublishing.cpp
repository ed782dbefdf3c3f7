#include "app/BookBar/Bar/BarPublishing.h"

#include "app/Common/UserInfo.h"
#include "app/ZQ50UI/Popup/AlertSheetPopupController.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/ui/UINavigationController.h"

void BarPublishing::pageDidAppear() {
    viewAppeared = true;
    if (awaitedPush) mainQueue(this, std::exchange(awaitedPush, nullptr));
}

void BarPublishing::enter(BarEntry entry) {
    if (entry == BarEntry::BookPageToVote) pushToPublishVotePostAction();
    if (entry == BarEntry::BookPageToPost) publishPost();
    if (entry == BarEntry::ReaderToPublish) mayPublish(); // a guest signs in; nobody gets the menu
}

void BarPublishing::publishPost() {
    if (!mayPublish()) return;
    AlertSheetPopupController::presentWithTitle({}, {"读书活动", "主题帖", "投票贴"},
                                                [self = QPointer(this)](const QString& kind, auto*) {
                                                    if (self) self->publish(kind);
                                                });
}

// Who may not is told so, or led to what must come first.
bool BarPublishing::mayPublish() {
    if (errorBarInfoCode == Removed) return false;
    if (!UserInfo::isUserLogin())
        pushWhenInSight("sb://UserCenter/ZQLoginController");
    else if (errorBarInfoCode == Missing)
        offerToCreateBar();
    else
        return true;
    return false;
}

void BarPublishing::offerToCreateBar() {
    const auto person = UserInfo::sharedInstance().personalInfo;
    if (!person)
        ZQHUD::alertWithMessage("您当前可能还没达到10级", page.view());
    else if (!person->createBar)
        ZQHUD::alertWithMessage("亲，要到10级后才可创建吧，快去升级，加油！");
    else
        pushWhenInSight("code://CreateBarNameController", {{"bookID", objectID}});
}

void BarPublishing::publish(const QString& kind) {
    if (kind == "投票贴") return pushToPublishVotePostAction();
    if (kind == "主题帖")
        return pushWhenInSight(
            "xib://PublishPostController",
            {{"barID", barID}, {"objectID", objectID}, {"refreshCommand", refreshCommand()}});
    ZQRoute::route().pushViewWithURL("sb://ReadingActivity/PublishReadingActivityController",
                                     {{"barID", barID}});
}

void BarPublishing::pushToPublishVotePostAction() {
    comingVote.cancel();
    comingVote = mainQueueAfter(0.2, this, [this] { pushToPublishVotePost(); });
}

void BarPublishing::pushToPublishVotePost() {
    if (!mayPublish()) return;
    ZQRoute::route().pushViewWithURL("sb://BookPost/CreateVotePostController",
                                     {{"barID", barID}, {"refreshCommand", refreshCommand()}});
}

// An answer may come while the page is still sliding in, or while the login page lies upon it.
void BarPublishing::pushWhenInSight(const QString& link, const Params& parameters) {
    mainQueueAfter(viewAppeared ? 0 : 0.7, this, [=, this] {
        const Block push = [=] { ZQRoute::route().pushViewWithURL(link, parameters); };
        const UINavigationController* stack = page.navigationController();
        if (stack && stack->topViewController() == &page) return push();
        awaitedPush = push;
    });
}

QVariant BarPublishing::refreshCommand() {
    return QVariant::fromValue(Command::withBlock([self = QPointer(this)](const QVariant&) {
        if (self) emit self->published();
    }));
}

#include "moc_BarPublishing.cpp"
