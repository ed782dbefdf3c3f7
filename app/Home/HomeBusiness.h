#pragma once

#include "app/ZQFramework/Business/ZQBusiness.h"
#include "app/ZQFramework/Store/Records/ZQEBook.h"

class ZQPushModel;

// What the screens of the home tab share. Its headerModel is a QList<Ref<ZQEBook>>, or null when no book was
// read.
class HomeBusiness : public ZQSupportHeaderBusiness {
    Q_OBJECT
public:
    static HomeBusiness& shareInstance();

    void loadHomeHeaderInfo(); // the book read last stands in the middle, at (n - 1) / 2

    // Of a row's time text; null and invalid for any other text.
    static QString homeTimeProcess(const QString& time);
    static QDateTime convertStringToDate(const QString& time);

    // Offers the newest pushed reward that waits, and after its claim the next. One whose push was tapped
    // comes at once.
    static void receiveActivityBell(bool isTapped = false);
    static void popupControllerWithPushModel(const Ref<ZQPushModel>& push, bool isTapped = false);
    // What can't be claimed now is offered again.
    static AsyncTask<> receiveBellWithModel(const Ref<ZQPushModel>& push);
};
