/*
 * Shows the manager's fonts in a table and serves as that table's data source and delegate and as
 * the delegate of its cells. Rows are counted from the manager's own list, with no copy in
 * between, so a change to that list changes the number of rows. The delegate is handed the page
 * itself and can ask it for selectedIndex().
 */
#pragma once

#include "app/Reader/Fonts/ZQFontListCell.h"
#include "app/Reader/Fonts/ZQReaderFontManager.h"
#include "app/Reader/Settings/ZQReaderSettingPage.h"
#include "platform/ui/UITableView.h"

class ZQFontListViewController;

class ZQFontListDelegate {
public:
    virtual ~ZQFontListDelegate() = default;
    virtual void fontListViewWillGoBack(ZQFontListViewController* list) = 0;
};

// The reader's fonts: a tap fetches one that is missing, and marks one that is there. The delegate learns of
// the mark when the page is left by its back button.
class ZQFontListViewController : public ZQReaderSettingPage,
                                 public ZQFontListCellDelegate,
                                 public UITableViewDataSource,
                                 public UITableViewDelegate {
    Q_OBJECT
    FIELD(Ref<UITableView>, tableView)
public:
    // The application's page shares one manager with the rest of the reader; the other constructor
    // accepts a manager built on different SystemFonts.
    ZQFontListViewController() : ZQFontListViewController(ZQReaderFontManager::sharedManager()) {}
    explicit ZQFontListViewController(ZQReaderFontManager& manager);

    void setDelegate(const Weak<ZQFontListDelegate>& newDelegate) { delegate = newDelegate; }
    int selectedIndex() const { return selectedIndex_; }

    void viewDidLoad() override;
    void viewDidDisappear(bool animated) override;

    void rightButtonClickedInCell(ZQFontListCell* cell) override;
    // The section is ignored, so the table must have just one, or the whole list would come again
    // in each.
    int numberOfRowsInSection(UITableView*, int) override { return manager->fonts().size(); }
    Ref<UITableViewCell> cellForRow(UITableView*, const NSIndexPath& path) override;
    void didSelectRow(UITableView*, const NSIndexPath& path) override;

private:
    void backBtnClicked() override;
    void fontTapped(const Ref<ZQReaderFont>& font);
    void mark(const Ref<ZQReaderFont>& font);
    void tellOfFailure(const ZQReaderFont& font);

    Ref<ZQReaderFontManager> manager;
    // Weak, so that the page doesn't keep its listener alive.
    Weak<ZQFontListDelegate> delegate;
    int selectedIndex_ = 0;
};
