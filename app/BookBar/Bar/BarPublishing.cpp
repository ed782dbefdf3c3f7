/*
 * Leads the user from a bar's page to the pages for writing a post, a vote or an activity.
 * mayPublish stands before each of them and sends a guest to the login page, or a user without a
 * bar to its creation. Pages opened through openWhenInSight wait until the bar's page is on top;
 * one that finds it covered is kept in awaitedPush until pageDidAppear. The page must fill in
 * barID, objectID and errorBarInfoCode before calling enter or publishPost.
 */
#include "app/BookBar/Bar/BarPublishing.h"

#include "app/Common/UserInfo.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Route/LoginPage.h"
#include "platform/ui/UINavigationController.h"

void BarPublishing::pageDidAppear() {
    viewAppeared = true;
    // Emptied as it is taken, so it opens once and not at each later appearance.
    if (awaitedPush) mainQueue(this, std::exchange(awaitedPush, nullptr));
}

void BarPublishing::enter(BarEntry entry) {
    if (entry == BarEntry::BookPageToVote) pushToPublishVotePostAction();
    if (entry == BarEntry::BookPageToPost) publishPost();
    if (entry == BarEntry::ReaderToPublish) mayPublish(); // a guest signs in; nobody gets the menu
}

void BarPublishing::publishPost() {
    if (!mayPublish()) return;
    const auto activity = [this] { writeActivity(barID); };
    const auto topic = [this] { openWhenInSight([this] { awaitPublishing(writePost(barID, objectID)); }); };
    const auto vote = [this] { pushToPublishVotePostAction(); };
    askOnSheet(this, {}, {{"读书活动", activity}, {"主题帖", topic}, {"投票贴", vote}});
}

// Who may not is told so, or led to what must come first.
bool BarPublishing::mayPublish() {
    // Comes before the login check, so that a guest is not asked to sign in for a bar that is
    // gone.
    if (errorBarInfoCode == Removed) return false;
    if (!UserInfo::isUserLogin())
        openWhenInSight([] { openLoginPage(); });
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
        openWhenInSight([book = objectID] { openBarCreation(book); });
}

void BarPublishing::pushToPublishVotePostAction() {
    // Of several calls within 0.2 seconds only the last opens a page.
    comingVote.cancel();
    comingVote = mainQueueAfter(0.2, this, [this] { pushToPublishVotePost(); });
}

void BarPublishing::pushToPublishVotePost() {
    // Checked here again, since enter comes this way without having asked.
    if (mayPublish()) awaitPublishing(writeVote(barID));
}

// An answer may come while the page is still sliding in, or while the login page lies upon it.
void BarPublishing::openWhenInSight(const Block& open) {
    // Before the first appearance it waits 0.7 seconds for the page to arrive. If the page is not
    // on top by then, the block is kept for pageDidAppear; a newer one replaces it.
    mainQueueAfter(viewAppeared ? 0 : 0.7, this, [this, open] {
        const UINavigationController* stack = page.navigationController();
        if (stack && stack->topViewController() == &page) return open();
        awaitedPush = open;
    });
}

void BarPublishing::awaitPublishing(const AsyncTask<>& writing) {
    writing.then(this, [this](Nothing) { emit published(); });
}

#include "moc_BarPublishing.cpp"
