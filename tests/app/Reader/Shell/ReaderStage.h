/*
 * Gives a test a stored book, a window to show it in, and short ways to touch the reader and ask
 * its parts. The book must be stored by shelve() or the first show() before row() can find it, and
 * the accessors need the open reader that read() waits for. The folder with the book's file is
 * declared before the other members, so it is destroyed after them.
 */
#pragma once

#include "app/Common/ZQGlobal.h"
#include "app/Reader/Shell/ReaderBrightness.h"
#include "app/Reader/Shell/ReaderControls.h"
#include "app/Reader/Shell/ReaderDrawer.h"
#include "app/Reader/Shell/ReaderProgress.h"
#include "app/Reader/Shell/ReaderSettings.h"
#include "app/Reader/Shell/ZQReaderViewController.h"
#include "app/ZQ50UI/Controller/ZQ50NavigationController.h"
#include "app/ZQFramework/Store/BookShelf.h"
#include "app/ZQFramework/Store/Records/ZQClick.h"
#include "app/ZQFramework/Store/Records/ZQReadDurationModel.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/input/Finger.h"
#include "tests/app/support/Servers.h"
#include "tests/engine/support/EpubBuilder.h"
#include "tests/engine/support/TemporaryFolder.h"

#include <QCoreApplication>
#include <QJsonDocument>
#include <QUuid>

// A book on the shelf of a phone with the settings of a first start, and a reader to open it in.
struct ReaderStage : Servers {
    static constexpr QPointF leftSide{50, 330}, middle{187, 330}, rightSide{330, 330};

    engine::test::TemporaryFolder folder;
    const Ref<UIWindow> window = make<UIWindow>();
    const Ref<ZQ50NavigationController> navigation = make<ZQ50NavigationController>();
    const Ref<ZQEBook> shelved = ZQEBook::buildEbook();
    // Counted before the test does anything; clicks() skips this many and so returns the test's
    // own.
    const qsizetype earlierClicks = ZQDatabaseManager::getAllZQClick().size();
    // Empty until shelve() runs, which is how show() knows that it has to shelve the default book.
    QString path;
    // Turns null by itself when the reader is deleted, and settle() then has nothing to wait for.
    QPointer<ZQReaderViewController> reader;

    ReaderStage();
    ~ReaderStage() override;

    static std::string epub(const std::string& metadata = {}); // six chapters of some pages each
    static std::string text(int chapters = 3);
    void shelve(const std::string& name = "book.epub", const std::string& file = epub());
    // Read from the database at each call, so it shows what has been saved since.
    Ref<ZQEBook> row() const { return ZQDatabaseManager::getModelWithModelId<ZQEBook>(shelved->_id); }

    Ref<ZQBaseReaderViewController> show(int from = 0); // as the shelf does
    void read();                                        // and waits for the pages
    void settle();                                      // until the book is counted, drawn and at rest
    // The root screen is then alone on the stack, with no reader pushed above it.
    bool isOnShelf() const { return navigation->viewControllers().size() == 1; }

    void tap(const QPointF& point);
    void tap(const Ref<UIView>& view);
    void tapBarButton(const Ref<UIButton>& button); // after calling the bars
    void dragTwoFingers(const QPointF& from, const QPointF& way);
    static UIAlertView* alert();

    // From here down to number() pointers are followed without a check, so the reader must be
    // open.
    ZQEpubContentViewController& content() const { return *reader->contentViewController; }
    ZQReaderTopToolbar& top() const { return *reader->controls->topToolBar; }
    ZQReaderBottomView& bottom() const { return *reader->controls->bottomView; }
    ZQSlider& slider() const { return *bottom().progressSlider; }
    ZQReaderSettingViewController& panel() const { return *reader->settings->settingViewController; }
    ZQBookPage& page() const { return *content().currentPageView()->page(); }
    int number() const { return content().pageNumForPageView(content().contentView()->curContentPageView()); }
    QPointF placeOnSlider(double part) const;
    QPointF thumb() const;

    QList<QVariantMap> clicks(const QString& action) const; // of this test
    QList<Ref<ZQReadDurationModel>> durations() const;
    static QColor colorAt(const QPoint& point);
    static void draw(const QString& name); // to reader-<name>.png beside the test program
};
