/*
 * Holds the reading screen and its controls by reference, so it must not be used once either has
 * gone. The two book bar calls share openBar and differ just in the entry they pass. The comment
 * page is kept in a Ref between calls, not made anew for each.
 */
#pragma once

#include "app/Links/BarPages.h"
#include "platform/core/Object.h"

class ReaderControls;
class ZQBaseReaderViewController;
class ZQReaderCommentViewController;

// The ways from the reading screen to the rest of the application.
class ReaderActions : public Object {
public:
    ReaderActions(ZQBaseReaderViewController& reader, ReaderControls& controls);
    ~ReaderActions() override;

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

    ZQBaseReaderViewController& reader;
    ReaderControls& controls;
    Ref<ZQReaderCommentViewController> commentViewController; // keeps what was typed
};
