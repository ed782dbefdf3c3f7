#pragma once

#include "app/Links/BarPages.h"
#include "platform/core/Object.h"

class ZQReaderCommentViewController;
class ZQReaderViewController;

// The ways from the reading screen to the rest of the application.
class ReaderActions : public QObject {
public:
    explicit ReaderActions(ZQReaderViewController& reader);
    ~ReaderActions() override;

    void goBackBtnClicked(); // offers to shelve a serial that is only being tried
    void gotoBookStore();
    void shareBtnClicked();
    void followBtnClicked();
    void publishCommentBtnClicked();
    void traceBtnClicked();
    void gotoBookBar() { openBar(BarEntry::ReaderToRead); }
    void gotoBookBarAndPublish() { openBar(BarEntry::ReaderToPublish); }
    void openBookDetailView(const QString& productId, const QString& saleId, int bookType);
    void sendThisBook();
    void addThisBookToStrategy();

private:
    void openBar(BarEntry entry);
    void signInForStrategy();

    ZQReaderViewController& reader;
    Ref<ZQReaderCommentViewController> commentViewController; // keeps what was typed
};
