/*
 * Holds what a reader test needs: a book record, its file, and the reader opened on it. Fields of
 * shelved are set first; then comes shelve() for a special file, or read() at once for the default
 * one. After that the touches and accessors work on the open reader, and row() tells what has been
 * stored.
 */
#pragma once

#include "app/Common/ZQGlobal.h"
#include "app/Reader/Shell/ReaderBrightness.h"
#include "app/Reader/Shell/ReaderControls.h"
#include "app/Reader/Shell/ReaderDrawer.h"
#include "app/Reader/Shell/ReaderProgress.h"
#include "app/Reader/Shell/ReaderSettings.h"
#include "app/Reader/Shell/ZQReaderViewController.h"
#include "app/ZQFramework/Store/BookShelf.h"
#include "app/ZQFramework/Store/Records/ZQReadDurationModel.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/input/Finger.h"
#include "tests/app/support/AppTest.h"
#include "tests/app/support/Clicks.h"
#include "tests/engine/support/EpubBuilder.h"
#include "tests/engine/support/TemporaryFolder.h"

// A book on the shelf, and a reader to open it in.
struct ShelvedBook : AppTest {
    // Three points at one height, in the zones for turning back, calling the bars and turning on;
    // the tour uses them too.
    static constexpr QPointF leftSide{50, 330}, middle{187, 330}, rightSide{330, 330};

    // Declared before the other members so that the book's file outlasts them.
    engine::test::TemporaryFolder folder;
    const Ref<ZQEBook> shelved = ZQEBook::buildEbook();
    QString path;
    // Does not own the reader, and turns null when it is deleted.
    QPointer<ZQReaderViewController> reader;

    ShelvedBook();

    static std::string epub(const std::string& metadata = {}); // six chapters of some pages each
    static std::string text(int chapters = 3);
    static std::string picture(const QSize& size); // a red one
    void shelve(const std::string& name = "book.epub", const std::string& file = epub());
    Ref<ZQEBook> row() const { return ZQDatabaseManager::getModelWithModelId<ZQEBook>(shelved->_id); }

    Ref<ZQBaseReaderViewController> show(int from = 0); // as the shelf does
    void read();                                        // and waits for the pages
    bool isOnShelf() const { return navigation()->viewControllers().size() == 1; }

    void tapBarButton(const Ref<UIButton>& button); // after calling the bars
    void dragTwoFingers(const QPointF& from, const QPointF& way);
    static UIAlertView* alert();

    // The accessors down to number() follow pointers without a check, so they need an open reader.
    ZQEpubContentViewController& content() const { return *reader->contentViewController; }
    ZQReaderTopToolbar& topBar() const { return *reader->controls->topToolBar; }
    ZQReaderBottomView& bottom() const { return *reader->controls->bottomView; }
    ZQSlider& slider() const { return *bottom().progressSlider; }
    ZQReaderSettingViewController& panel() const { return *reader->settings->settingViewController; }
    ZQBookPage& page() const { return *content().currentPageView()->page(); }
    int number() const { return content().pageNumForPageView(content().contentView()->curContentPageView()); }
    QPointF placeOnSlider(double part) const;
    QPointF thumb() const;

    QList<Ref<ZQReadDurationModel>> durations() const;
};
