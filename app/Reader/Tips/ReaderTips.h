#pragma once

#include "platform/ui/UIAlertView.h"

class ReaderControls;
class UIViewController;
class ZQReadBook;

// The hints that teach the reading screen, each once in an installation. One counts as shown when it comes.
class ReaderTips : public Object {
public:
    ReaderTips(UIViewController& reader, ReaderControls& controls, const ZQReadBook& book)
        : reader(reader), controls(controls), book(book) {}

    void showReaderTipIfNecessary();               // where to tap; then the button that reads aloud
    bool areOverPage() const { return coverPage; } // these two
    Block didLeavePage;

    void showSettingTipIfNecessary(); // then the question what the application shall open with
    void showCategoryTipIfNecessary();
    void showBightnessTipIfNecessary();
    void withdrawQuestion(); // it comes again in the next book

private:
    void showTTSTipIfNecessary();
    void leavePage();
    void showOpenLastReadTip();
    void showBand(const QString& image, double aboveMiddle);
    std::function<void()> continuation(void (ReaderTips::*next)());

    UIViewController& reader;
    ReaderControls& controls;
    const ZQReadBook& book;
    QPointer<UIAlertView> question;
    bool coverPage = false;
};
