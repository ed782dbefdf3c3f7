#pragma once

#include "app/ZQFramework/Business/ZQBusiness.h"
#include "app/ZQFramework/Store/Records/ZQEBook.h"

class ZQPushModel;

// What the home tab shares with other screens. Its model is a map of "notifUnreadCount" and "barUnreadCount",
// which it counts anew when messages come or go and when the user changes. Its headerModel is a
// QList<Ref<ZQEBook>>, or null when no book was read.
class HomeBusiness : public ZQSupportHeaderBusiness {
    Q_OBJECT
public:
    enum UnreadKind { BarUpdates = 1, Notifications = 2 };
    enum BookStatus { Readable = 0, LoanExpired = 1 };

    static HomeBusiness& shareInstance();

    int getUnreadCountOfType(int kind) const;
    void loadHomeInfo();
    void loadHomeHeaderInfo(); // the book read last stands in the middle, at (n - 1) / 2

    // Of a row's time text; null and invalid for any other text.
    static QString homeTimeProcess(const QString& time);
    static QDateTime convertStringToDate(const QString& time);

    // The flags on a cover; empty for none.
    static QString imageNameOfStatus(const ZQEBook& book);
    static QString imageNameOfStatusBottom(const ZQEBook& book);
    static bool isBorrowExpired(const ZQEBook& book);
    static BookStatus bookStatus(const ZQEBook& book) {
        return isBorrowExpired(book) ? LoanExpired : Readable;
    }

    // Offers the newest pushed reward that waits, and after its claim the next.
    static void receiveActivityBell();
    static void popupControllerWithPushModel(const Ref<ZQPushModel>& push);
    static void receiveBellWithModel(const ZQPushModel& push);

private:
    HomeBusiness();
};
