/*
 * Shows the followed feed for a signed-in user, and a prompt to sign in for anyone else. Each load
 * checks the account first and either asks the business for a page or has it show the signed-out
 * state. Login and logout notifications switch between the two while the page exists.
 */
#include "app/Home/Community/ZQCommunityFocusViewController.h"

#include "app/Common/UserInfo.h"
#include "app/ZQFramework/Controller/ServersWords.h"
#include "app/ZQFramework/Network/Refusals.h"
#include "app/ZQFramework/Notifications.h"
#include "app/ZQFramework/Route/LoginPage.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"

REGISTER_CLASS(ZQCommunityFocusViewController)

void ZQCommunityFocusViewController::buildData() {
    business = focusBusiness;
    FeedController::buildData();
    NotificationCenter& center = NotificationCenter::shared();
    center.addObserver(this, UserDidLoginNotification, [this](const Notification&) {
        // Takes away the LoginExpired error that showSignedOut() has left, before the first page
        // is asked for.
        focusBusiness->setError({});
        loadData({});
    });
    center.addObserver(this, UserDidLogoutNotification,
                       [this](const Notification&) { focusBusiness->showSignedOut(); });
}

void ZQCommunityFocusViewController::buildUI() {
    FeedController::buildUI();
    noCareAD = true;
    loadData({});
}

void ZQCommunityFocusViewController::loadData(const QVariant& cursor) {
    // Checked here because the first load, the load after a login and those with a cursor all pass
    // through this method.
    if (!UserInfo::isUserLogin()) return focusBusiness->showSignedOut();
    showLoading(tellServersWords(focusBusiness->getBookFriendMoments(cursor)));
}

// Offers a button that fits the cause: login for an expired one, the way to Discover for an empty
// feed. Other codes get empty metadata.
ZQPromptMetadata ZQCommunityFocusViewController::promptMetadataForError(int code) {
    if (code == Refusal::LoginExpired)
        return {"blank_zhikantiezi", "登录以后就可以看到你关注的内容啦", {"登录", openLoginPage}};
    if (code == emptyResult)
        return {"blank_zhikantiezi", "空空如也怎么能忍", {"去发现关注一下大家都在干什么吧", [] {
                                                              ZQRoute::route().popToDiscover();
                                                          }}};
    return {};
}

#include "moc_ZQCommunityFocusViewController.cpp"
