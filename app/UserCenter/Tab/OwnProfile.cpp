/*
 * Turns a personal info record into what the header of the tab says, and decides whether the
 * avatar carries a prize mark. The constructor copies the record's values and then settles the
 * name of a guest. The marks of all users lie in one stored map with the user's id as its key,
 * which isDue reads and openPersonalInfo changes.
 */
#include "app/UserCenter/Tab/OwnProfile.h"

#include "app/Common/SignInFirst.h"
#include "app/Common/UserInfo.h"
#include "app/Common/ZQGlobal.h"
#include "app/Shared/PopTip/PopTip.h"
#include "app/UserCenter/PersonalInfo/ZQPersonalInfoController.h"
#include "app/ZQFramework/Category/DeviceInfo.h"
#include "app/ZQFramework/Route/ZQRoute.h"

namespace {
const QString prizeKey = "UserCenter_ShowPrize";
}

// A null info leaves the defaults of the header file standing.
OwnProfile::OwnProfile(const ZQPersonalInfoModel* info) {
    if (info) {
        name = info->nickNameAll;
        honor = info->honor;
        level = QString::number(info->level.toInt());
        ownerLevel = info->barOwnerLevel.toInt();
        goldBells = QString::number(info->goldNumIos.toInt());
        silverBells = QString::number(info->silverNumIos.toInt());
        ownsChannel = isChannelOwner(info->channelOwner);
    }
    // Comes after the copying, so that a guest's name wins over the one in the record. An
    // identifier that ends in 9A41F2 gives 游客9A41F2.
    if (!UserInfo::isUserLogin()) name = "游客" + UIDevice::safe_identifier().right(6);
}

UIImage OwnProfile::ownerLevelImage() const {
    return ownerLevel > 0 ? barManagerBadge(ownerLevel) : UIImage();
}

bool PrizeMark::isDue(const ZQPersonalInfoRequest& offers) {
    const bool isOffered =
        offers.rewardHead != "0" || offers.rewardNickName != "0" || offers.rewardIntroduct != "0";
    // A stored entry outweighs the offers, which serve only as the default for a user without one.
    return ZQGlobal::stored<QVariantMap>(prizeKey)
        .value(UserInfo::sharedInstance().userPubId, isOffered)
        .toBool();
}

void PrizeMark::openPersonalInfo() {
    if (!isSignedInOrLogIn()) return;
    ZQRoute::route().pushView(make<ZQPersonalInfoController>());
    const QString user = UserInfo::sharedInstance().userPubId;
    if (user.isEmpty()) return;
    // The whole map is read and written back, so that the entries of other users on the device
    // survive. The 0 reads as false in isDue.
    QVariantMap marks = ZQGlobal::stored<QVariantMap>(prizeKey);
    marks[user] = 0;
    ZQGlobal::store(prizeKey, marks, ZQGlobal::AtOnce);
}
