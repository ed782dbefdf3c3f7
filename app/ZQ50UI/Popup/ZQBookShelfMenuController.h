#pragma once

#include "platform/ui/UITableView.h"
#include "platform/ui/popover/PopoverController.h"

class ZQBookShelfMenuDelegate {
public:
    virtual ~ZQBookShelfMenuDelegate() = default;
    virtual void didSelectMenuIndex(int index) = 0;
};

// sb://BookShelf/ZQBookShelfMenuController: the rows of a dark menu in a popover.
class ZQBookShelfMenuController : public UIViewController,
                                  public UITableViewDataSource,
                                  public UITableViewDelegate {
    Q_OBJECT
    FIELD(unsigned, shelfType)
    FIELD(QStringList, menuSourceArray)     // titles
    FIELD(QStringList, menuIconSourceArray) // names of images
    FIELD(Ref<UITableView>, menuTableView)
public:
    struct Item {
        QString title;
        QString icon;
    };

    // Shows a menu below a view. The caller keeps the popover, and dismisses it when a row is chosen.
    static Ref<PopoverController> showBelow(UIView* view, const QList<Item>& items,
                                            const Weak<ZQBookShelfMenuDelegate>& delegate);

    Weak<ZQBookShelfMenuDelegate> delegate;
    QSizeF menuSize() const { return {120, 40.0 * double(menuSourceArray.size())}; }

    void viewDidLoad() override;
    int numberOfRowsInSection(UITableView*, int) override { return int(menuSourceArray.size()); }
    Ref<UITableViewCell> cellForRow(UITableView*, const NSIndexPath& path) override;
    void didSelectRow(UITableView*, const NSIndexPath& path) override;
};
