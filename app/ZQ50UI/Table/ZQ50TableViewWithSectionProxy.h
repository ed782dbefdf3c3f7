#pragma once

#include "app/ZQ50UI/Table/ZQ50TableViewProxy.h"

struct TableSection {
    QString sectionInfo; // the rows' sectionIdentifier, which the header shows
    CellViewModels models;
};

// Groups neighbouring rows with the same sectionIdentifier into sections. Rows come and go only by the
// source: inserting, replacing, moving and deleting are refused.
class ZQ50TableViewWithSectionProxy : public ZQ50TableViewProxy {
    Q_OBJECT
public:
    // A date's identifier is its milliseconds since 1970.
    enum SectionViewType { NoHeader = 0, TitleHeader = 1, DateHeader = 2, BarMemberHeader = 3 };

    ZQ50TableViewWithSectionProxy(UITableView* tableView, const Source& sourceSignal, double estimatedHeight,
                                  const Ref<Command>& cellSelectedCommand);

    SectionViewType sectionViewType() const { return headers; }
    void setSectionViewType(SectionViewType type);
    const QList<TableSection>& sections() const { return sections_; }

    Row viewModelAtIndexPath(const NSIndexPath& path) const override;
    int numberOfSectionsInTableView(UITableView*) override { return sections_.size(); }
    int numberOfRowsInSection(UITableView*, int section) override;
    double heightForHeaderInSection(UITableView*, int section) override;
    Ref<UIView> viewForHeaderInSection(UITableView*, int section) override;
    double heightForFooterInSection(UITableView*, int) override { return 0.1; }

protected:
    void resetData() override;
    void calculateSections() override;
    bool allowsRowEdits() const override { return false; }

private:
    SectionViewType headers = NoHeader;
    QList<TableSection> sections_;
    qsizetype cellCount = 0; // of the rows that are grouped
};
