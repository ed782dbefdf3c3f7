/*
 * Shows a list of reading activities, either the user's own or, with a columnCode, those of one
 * column. The same code picks the request, the title and the words for an empty result. buildData
 * wires the business and the notifications, buildUI then starts the first load, and later changes
 * load anew through loadData with an empty cursor.
 */
#include "app/ReadingActivity/Mine/MyReadingActivityListVC.h"

#include "app/Common/SignInFirst.h"
#include "app/Links/BarPages.h"
#include "app/Services/Plans/Notifications.h"
#include "app/ZQ50API/Bar/BarNotification.h"
#include "app/ZQ50API/Post/PostRecords.h"
#include "app/ZQFramework/Controller/ServersWords.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"

REGISTER_CLASS(MyReadingActivityListVC)

void MyReadingActivityListVC::buildData() {
    business = activityBusiness;
    // The business is set before the base class builds its data, so whatever that sets up can
    // already find it.
    ZQTableContentWithProxyViewController::buildData();
    mayLoadSilently = true;
    connect(activityBusiness.get(), &MyActivityListBusiness::vcTitleChanged, this,
            [this] { setTitle(activityBusiness->vcTitle()); });
    NotificationCenter& center = NotificationCenter::shared();
    for (const QString& change : {PostActivitySuccessNotification, JoinedActivitiesChangedNotification})
        center.addObserver(this, change, [this](const Notification&) { loadData({}); });
    center.addObserver(this, ReaderTrainingUpdateNotification, [this](const Notification& upload) {
        // An update without a true hasArrived is passed over and the list stays as it is.
        if (upload.userInfo["hasArrived"].toBool()) loadData({});
    });
}

void MyReadingActivityListVC::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    // With a columnCode no title is set here, but one can still come through vcTitleChanged.
    if (columnCode.isEmpty()) setTitle("我的活动");
    setEnableRefreshAccessory(true);
    promptEdgeInsets.setBottom(44); // the publish button stays in reach
    ADoffsetY = 50;
    loadData({});
}

void MyReadingActivityListVC::loadData(const QVariant& cursor) {
    showLoading(tellServersWords(columnCode.isEmpty()
                                     ? activityBusiness->getMyActivityListWithPage(cursor)
                                     : activityBusiness->fetchMoreFeatureWithBookCode(columnCode, cursor)));
}

ZQPromptMetadata MyReadingActivityListVC::promptMetadataForError(int code) {
    // Other codes get empty metadata.
    if (code != emptyResult) return {};
    if (!columnCode.isEmpty()) return {"blank_none", "这里还没有读书活动"};
    // The user's own empty list offers a button that leads to the discover page, while the empty
    // list of a column has none.
    return {"blank_none",
            "你还没有参加任何活动\n去看看有啥活动？",
            {"凑个热闹", [] { ZQRoute::route().popToDiscover(); }},
            "ff4e4e"};
}

void MyReadingActivityListVC::publishAction() {
    // A user who isn't signed in gets no further with this tap.
    if (!isSignedInOrLogIn()) return;
    openBarsForActivity();
}

void MyReadingActivityListVC::handleMyAcitvityListCellEvent(MyAcitvityListCell* cell, const NSIndexPath&, int,
                                                            UIView*) {
    openPostPage(
        {.id = refIn<Activitylist>(cell->model())->digestId, .kind = BarPostListModel::ReadingActivity});
}

#include "moc_MyReadingActivityListVC.cpp"
