#pragma once

#include "app/ZQ50API/Home/LetterBox.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// The letter box, which keeps all that the seller pushes.
class ZQAPNSBusiness : public ZQBusiness {
    Q_OBJECT
    OBSERVED(QList<Ref<ZQAPNSModel>>, pushMsgs, setPushMsgs) // of the last answer that had any
    FIELD(QVariantMap, userInfoDict)                         // the last payload
public:
    static ZQAPNSBusiness& shareInstance();

    // A message for HomeMsgStore. Payloads and letters name their target by the same keys.
    static QVariantMap messageAbout(const QVariantMap& target);
    static void fetchAPNSMsgs(); // stores what is new, and announces ZQReceivePushNotification
};
