#pragma once

#include "app/BookStore/Detail/Buttons/StartedBy.h"
#include "app/BookStore/Detail/Page/BookDetailBusiness.h"
#include "app/Services/Purchases/IapManager.h"

// What the buttons of a book's page do to bring an e-book onto the shelf and open it. They go by what the
// shelf holds, not by what a button says.
class EbookActions : public Object {
    Q_OBJECT
public:
    EbookActions(UIViewController& page, BookDetailBusiness& business);

    // The event of a BDHButtonState. The button goes with the download that it starts.
    void perform(int event, StartedBy button, const QString& channelID);
    void readTrial(StartedBy button);

    Q_SIGNAL void shelfChanged();

private:
    void read(StartedBy button);
    void readBorrowed(StartedBy button);
    void fetchOwned(StartedBy button);
    void fetchBorrowed(StartedBy button);
    void buy(StartedBy button, const QString& channelID);
    void renew(StartedBy button);
    void tell(const QString& outcome) const;
    void purchaseFailed(const Error& error, StartedBy button);

    IapManager::Product product() const;
    Ref<ZQEBook> completeCopy() const; // whatever its type
    Ref<ZQEBook> wholeCopy() const;
    bool isSerial() const;
    Ref<ZQEBook> shelveSerial();
    void download(const Ref<ZQEBook>& book, StartedBy button);
    void downloadEnded(const ZQEBook& book);
    void open(const Ref<ZQEBook>& book);

    UIViewController& page;
    BookDetailBusiness& business;
    bool opensWhenComplete = false; // the running download was started in order to read
};
