/*
 * A list of chapters that decides nothing itself: it shows what showOutlines gives it, and its two
 * signals leave the jump and the closing to the reader.
 */
#pragma once

#include "app/Services/OpenBooks/Kernel/ZQPdfKernel.h"
#include "app/Services/OpenBooks/ZQReadBook.h"
#include "platform/ui/UILabel.h"
#include "platform/ui/UITableView.h"
#include "platform/ui/UIViewController.h"

// Cells are reused for other rows, so setOutline sets both texts and both colours each time;
// otherwise the highlight would stay on a recycled row.
class ZQOutlineCell : public UITableViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, outlineTextLabel)
    FIELD(Ref<UILabel>, pageNumberLabel)
public:
    using UITableViewCell::UITableViewCell;
    void setOutline(const ZQOutline& outline, bool isCurrent);
};

// The table of contents of a PDF. Its reader slides it in and out.
class ZQPDFOutlinesViewController : public UIViewController,
                                    public UITableViewDataSource,
                                    public UITableViewDelegate {
    Q_OBJECT
    FIELD(Ref<UITableView>, tableView)
    FIELD(Ref<UILabel>, titleLabel)
    FIELD(Ref<UIView>, emptyView)
public:
    void showOutlines(ZQPdfKernel& kernel, const ZQReadBook& book);
    // The pointer is borrowed from the list below, so a receiver should read it at once and not
    // keep it.
    Q_SIGNAL void gotoOutline(ZQOutline* outline);
    Q_SIGNAL void wantsToClose();

    void viewDidLoad() override;
    int numberOfRowsInSection(UITableView*, int) override { return int(outlines.size()); }
    Ref<UITableViewCell> cellForRow(UITableView* table, const NSIndexPath& path) override;
    void didSelectRow(UITableView* table, const NSIndexPath& path) override;

private:
    Q_SLOT void onClick_closeButton() { emit wantsToClose(); }

    QList<Ref<ZQOutline>> outlines;
    // A row of outlines, compared with each row to highlight the current chapter.
    int selectedIdx = ZQKernel::NotFound;
};
