#pragma once

#include "app/ZQ50API/Home/LetterBox.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// What the seller pushes: as it arrives, and from the letter box that keeps it all.
class ZQAPNSBusiness : public ZQBusiness {
    Q_OBJECT
    OBSERVED(QList<Ref<ZQAPNSModel>>, pushMsgs, setPushMsgs) // of the last answer that had any
    FIELD(QVariantMap, userInfoDict)                         // the last payload
public:
    static ZQAPNSBusiness& shareInstance();

    // One that was tapped opens its screen; one that finds the application in front fetches the letter box.
    static void entryPushWithUserInfo(const QVariantMap& payload);
    static void fetchAPNSMsgs(); // stores what is new, and announces ZQReceivePushNotification
};
