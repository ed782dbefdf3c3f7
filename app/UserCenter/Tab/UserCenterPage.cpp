/*
 * Keeps the user's tab in step with the account that is signed in. Notifications, loadData and
 * appearing all end in refreshPersonalInfo, which first shows what is stored and then what a fetch
 * brings. The subclass does the drawing through the virtual show methods. The avatar is kept as
 * base64 text in the shared UserInfo, and is downloaded only while that text is empty.
 */
#include "app/UserCenter/Tab/UserCenterPage.h"

#include "app/Common/BuryPoint.h"
#include "app/Common/Notifications.h"
#include "app/Common/SignInFirst.h"
#include "app/Common/UserRows.h"
#include "app/Links/UserPages.h"
#include "app/Services/Purchases/Notifications.h"
#include "app/UserCenter/Tab/ZQBigDataH5ViewController.h"
#include "app/ZQFramework/Category/UIButtonZQ.h"
#include "app/ZQFramework/Notifications.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/network/ImageCache.h"
#include "platform/ui/UIBarButtonItem.h"

void UserCenterPage::buildData() {
    ZQTabBarViewController::buildData();
    mayLoadSilently = true;
    // Each of these can change the name, the picture or the numbers in the header, so they share
    // one full refresh.
    for (const QString& change : {TouristLoginFinish, UserDidLoginNotification, UserDidLogoutNotification,
                                  MergeAuthorityComplete, refreshBellsNotification})
        NotificationCenter::shared().addObserver(this, change,
                                                 [this](const Notification&) { refreshPersonalInfo(); });
}

void UserCenterPage::viewWillAppear(bool animated) {
    ZQTabBarViewController::viewWillAppear(animated);
    refreshPersonalInfo();
    // For a guest the refresh above has already hidden the mark, and no offers are asked for.
    if (!UserInfo::isUserLogin()) return;
    personalInfoBusiness->getPersonalInfo().then(this, [this](Nothing) {
        showPrizeMark(PrizeMark::isDue(*personalInfoBusiness->personalInfoRequest()));
    });
}

void UserCenterPage::viewDidAppear(bool animated) {
    ZQTabBarViewController::viewDidAppear(animated);
    BuryPoint::modelWrap().setWay(BuryPoint::Way::UserCenter);
}

void UserCenterPage::refreshPersonalInfo() {
    const UserInfo& user = UserInfo::sharedInstance();
    // The look is switched first, so that the values below land in the right one.
    refreshPersonalInfoAfterLoginStatusChanged();
    if (UserInfo::isUserLogin()) {
        showKnownAvatar();
        // The pointer is used only while the profile is being built, which copies from it. Without
        // a stored row it is null, and the numbers stay unknown until the fetch ends.
        showProfile(OwnProfile(UserRows::personalInfo(user.userPubId).get()));
    } else {
        showPrizeMark(false);
        showProfile(OwnProfile());
    }
    UserInfo::getPersonalInfoWithPubId(user.userPubId).continueWith(this, [this](const AsyncTask<>& fetch) {
        // Read afresh, since the account may have changed while the fetch was running.
        const UserInfo& known = UserInfo::sharedInstance();
        // Leaves on screen what was shown before the fetch.
        if (fetch.isCancelled() || !known.personalInfo) return;
        showProfile(OwnProfile(known.personalInfo.get()));
        // A guest gets the profile, but no avatar is looked up.
        if (!UserInfo::isUserLogin()) return;
        known.headImgDataString.isEmpty() ? downloadAvatar(known.personalInfo->custImg)
                                          : showKnownAvatar(); // a login may have fetched it meanwhile
    });
}

void UserCenterPage::showKnownAvatar() {
    const QByteArray data = UserInfo::sharedInstance().headImgDataString.toLatin1();
    // Text that is empty or does not decode to a picture leaves the present avatar in place.
    if (const UIImage avatar = UIImage::imageWithData(QByteArray::fromBase64(data))) showAvatar(avatar);
}

void UserCenterPage::downloadAvatar(const QString& address) {
    if (address.isEmpty()) return;
    // The user's id is remembered when the download starts. If somebody else has signed in by the
    // time the picture arrives, it is dropped; otherwise it would be shown and saved as the new
    // user's avatar.
    ImageCache::shared().load(address).then(
        this, [this, owner = UserInfo::sharedInstance().userPubId](const ImageCache::Picture& picture) {
            if (!UserInfo::isMe(owner)) return;
            const UIImage avatar(picture.image);
            showAvatar(avatar);
            UserInfo& user = UserInfo::sharedInstance();
            // The same form that showKnownAvatar decodes, so the next refresh can do without a
            // download.
            user.headImgDataString = QString::fromLatin1(avatar.pngData().toBase64());
            UserInfo::dbSaveUserinfo(user);
        });
}

// The action has to be a method of this class, since the pointer's type admits no method that only
// a subclass declares.
Ref<UIButton> UserCenterPage::barButton(const QString& image, const QString& label,
                                        void (UserCenterPage::*action)()) {
    const auto button = buttonWithNormalImageName(image, {}, {}, this, action);
    // With 11 above and below, the 22 high button stands in the middle of a 44 high bar.
    button->setFrame({0, 11, 22, 22});
    button->accessibilityLabel = label;
    return button;
}

Ref<UIBarButtonItem> UserCenterPage::loadingIndicatorItem() {
    // The surrounding view keeps its 40 by 40 place in the bar while the stopped indicator is
    // hidden. There is one indicator for each page, so the item is meant to be made once.
    const auto place = make<UIView>(QRectF(0, 0, 40, 40));
    loadingIndicatorView->setHidesWhenStopped(true);
    loadingIndicatorView->setCenter({20, 20});
    place->addSubview(loadingIndicatorView);
    return make<UIBarButtonItem>(place);
}

void UserCenterPage::setttingBtnClicked() { openSettingsPage(); }

void UserCenterPage::openBigDataController() {
    // A guest does not get to the page.
    if (!isSignedInOrLogIn()) return;
    const auto page = make<ZQBigDataH5ViewController>();
    page->pageTitle = "阅历数据";
    page->pageURL = "media/h5/zqreader50/yueli2016/yueli2016.html";
    ZQRoute::route().pushView(page);
}

#include "moc_UserCenterPage.cpp"
