/*
 * Turns a bar's record into what other features take: a ShareInfo for the share popup, and a
 * notification that tells other pages of a change to the bar.
 */
#include "app/BookBar/Bar/BarLinks.h"

#include "app/Common/UserInfo.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/NotificationCenter.h"

Ref<ShareInfo> BarLinks::shareInfoOf(const BarDetailInfoModel& bar, const QString& name) {
    const auto info = make<ShareInfo>();
    info->moduleType = ContentKind::Bar;
    info->title = info->barName = name;
    info->summary = bar.barDesc;
    info->imageURL = bar.barImgUrl;
    info->routeInfo->barID = bar.barId;
    return info;
}

void BarLinks::announce(const QString& notification, const Ref<BarDetailInfoModel>& bar,
                        const QString& bookID) {
    const auto change = make<BarNotificationModel>();
    // Observers compare this id with that of their own bar, as BarHeaderView does, so it must be
    // set before the post.
    change->barID = bar->barId;
    change->bookID = bookID;
    change->barDetailInfoModel = bar;
    NotificationCenter::shared().post(notification, change.get());
}
