#pragma once

#include "app/BookStore/Detail/Page/BookDetailBusiness.h"
#include "app/Services/Purchases/IapManager.h"

// What the buttons of a book's page do to bring an e-book onto the shelf and open it. They go by what the
// shelf holds, not by what a button says.
class EbookActions : public Object {
    Q_OBJECT
public:
    EbookActions(UIViewController& page, BookDetailBusiness& business);

    // The event of a BDHButtonState. The button's name goes with the download that it starts.
    void perform(int event, const QString& buttonName, const QString& channelID);
    void readTrial(const QString& buttonName);

    Q_SIGNAL void shelfChanged();

private:
    void read(const QString& buttonName);
    void readBorrowed(const QString& buttonName);
    void fetchOwned(const QString& buttonName);
    void fetchBorrowed(const QString& buttonName);
    void buy(const QString& buttonName, const QString& channelID);
    void renew(const QString& buttonName);
    void purchaseFailed(const Error& error, const QString& buttonName);

    IapManager::Product product() const;
    Ref<ZQEBook> completeCopy() const; // whatever its type
    Ref<ZQEBook> wholeCopy() const;
    bool isSerial() const;
    Ref<ZQEBook> shelveSerial();
    void download(const Ref<ZQEBook>& book, const QString& buttonName);
    void downloadEnded(const ZQEBook& book);
    void open(const Ref<ZQEBook>& book);

    UIViewController& page;
    BookDetailBusiness& business;
    bool opensWhenComplete = false; // the running download was started in order to read
};
