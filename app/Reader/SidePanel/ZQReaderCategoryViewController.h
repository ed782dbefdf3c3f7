/*
 * Shows a book's outline entries as table rows and reports the user's choices to a delegate. The
 * owner gives it the book before the view loads, and outlines, a current index and a night mode at
 * will. The setters for outlines and night mode only store their value, so refreshData or
 * updateViewStyle has to follow, while setCurChapterIndex redraws and scrolls by itself.
 */
#pragma once

#include "app/Services/OpenBooks/Kernel/ZQOutline.h"
#include "app/ZQFramework/Store/Records/ZQEBook.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UITableView.h"
#include "platform/ui/UIViewController.h"

class ZQReaderCategoryViewController;

class ZQReaderCategoryViewControllerDelegate {
public:
    virtual ~ZQReaderCategoryViewControllerDelegate() = default;
    virtual void categoryViewControllerDidSelectedOutline(ZQReaderCategoryViewController* controller,
                                                          const Ref<ZQOutline>& outline) = 0;
    virtual void shareButtonClicked() = 0;
    // Empty by default, so a host without a use for it needn't override it; the other two are
    // required.
    virtual void traceButtonClicked() {}
};

// The table of contents in the side panel.
class ZQReaderCategoryViewController : public UIViewController,
                                       public UITableViewDataSource,
                                       public UITableViewDelegate {
    Q_OBJECT
    FIELD(Ref<UILabel>, bookNameLabel)
    FIELD(Ref<UITableView>, tableView)
    FIELD(Ref<UIButton>, shareButton) // null for a book that the user has imported
    FIELD(Ref<UIButton>, traceButton) // null for a comic
    FIELD(Ref<UILabel>, emptyTipLabel)
public:
    static constexpr int None = -1; // on pages before the first entry

    // viewDidLoad reads the book once for the title and the foot buttons, and a later change would
    // leave these as they were.
    void setBook(const Ref<ZQEBook>& newBook) { book = newBook; } // before the view is loaded
    bool isNightMode() const { return nightMode; }
    void setIsNightMode(bool isNightMode) { nightMode = isNightMode; }
    void setDelegate(const Weak<ZQReaderCategoryViewControllerDelegate>& host) { delegate = host; }

    const QList<Ref<ZQOutline>>& outlines() const { return outlines_; }
    void setOutlines(const QList<Ref<ZQOutline>>& outlines) { outlines_ = outlines; }
    void refreshData(); // after the outlines or their pages have changed
    int curChapterIndex() const { return currentIndex; }
    void setCurChapterIndex(int index);
    void updateViewStyle();

    void viewDidLoad() override;
    void viewWillAppear(bool animated) override;

    int numberOfRowsInSection(UITableView*, int) override { return outlines_.size(); }
    Ref<UITableViewCell> cellForRow(UITableView*, const NSIndexPath& path) override;
    void didSelectRow(UITableView*, const NSIndexPath& path) override;

private:
    Q_SLOT void shareButtonClicked();
    Q_SLOT void traceButtonClicked();
    void prepareFoot();
    void colorFootButton(UIButton& button, const QString& image);
    void scrollToCurrentChapter(bool animated);

    Ref<ZQEBook> book = make<ZQEBook>();
    QList<Ref<ZQOutline>> outlines_;
    Weak<ZQReaderCategoryViewControllerDelegate> delegate;
    // Starts at the first entry, so a first setCurChapterIndex(0) counts as no change and does
    // nothing.
    int currentIndex = 0;
    bool nightMode = false;
};
