/*
 * Declares the page that is both data source and delegate of its table. Its answers are read from
 * one list of sections, which is replaced whenever the square's models change, and barsChanged()
 * then tells the page's owner.
 */
#pragma once

#include "app/BookBar/Square/SquarePage.h"
#include "app/BookBar/Square/SquareSection.h"

// "广场": the seller's groups of bars, each in the look of its template, and the tags.
class ZQBookBarSquareTableViewController : public SquarePage,
                                           public UITableViewDataSource,
                                           public UITableViewDelegate {
    Q_OBJECT
public:
    ZQBookBarSquareTableViewController() : SquarePage("广场上还没有书吧") {}

    void buildData() override;
    void loadData(const QVariant& cursor) override;
    // True as soon as there is a section of either kind, so one with tags alone is enough.
    bool hasBars() const { return !sections.isEmpty(); }
    Q_SIGNAL void barsChanged();

    int numberOfSectionsInTableView(UITableView*) override { return sections.size(); }
    int numberOfRowsInSection(UITableView*, int section) override { return sections[section].rows.size(); }
    Ref<UITableViewCell> cellForRow(UITableView*, const NSIndexPath& path) override;
    double heightForRow(UITableView*, const NSIndexPath& path) override;
    double heightForHeaderInSection(UITableView*, int section) override { return section == 0 ? 50 : 45; }
    Ref<UIView> viewForHeaderInSection(UITableView*, int section) override;
    bool shouldHighlightRow(UITableView*, const NSIndexPath& path) override;
    void didSelectRow(UITableView*, const NSIndexPath& path) override;

private:
    // Gives the live view model and not a copy, which lets heightForRow() keep the measured height
    // in it.
    ZQ50TableViewCellViewModel& rowAt(const NSIndexPath& path) const;
    void configureCell(UITableViewCell& cell, const NSIndexPath& path) const;

    // The table's section numbers are indexes into this list, so a change to it has to be followed
    // by reloadData().
    QList<SquareSection> sections;
};
