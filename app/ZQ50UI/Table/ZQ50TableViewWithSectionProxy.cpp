/*
 * Groups the flat list of rows into runs with an equal sectionIdentifier and answers the table's
 * questions from those runs. calculateSections takes up where cellCount stands, so appended rows
 * extend the last section or open new ones. resetData clears the sections and the count together,
 * because the two have to stay in step.
 */
#include "app/ZQ50UI/Table/ZQ50TableViewWithSectionProxy.h"

#include "platform/ui/UINib.h"

ZQ50TableViewWithSectionProxy::ZQ50TableViewWithSectionProxy(UITableView* tableView,
                                                             const Source& sourceSignal,
                                                             double estimatedHeight,
                                                             const Ref<Command>& cellSelectedCommand)
    : ZQ50TableViewProxy(tableView, {}, estimatedHeight, cellSelectedCommand) {
    // The base is given an empty source, because a virtual call made during its construction would
    // not reach the overrides of this class.
    follow(sourceSignal);
}

void ZQ50TableViewWithSectionProxy::setSectionViewType(SectionViewType type) {
    if (std::exchange(headers, type) != type && tableView) tableView->reloadData();
}

void ZQ50TableViewWithSectionProxy::resetData() {
    ZQ50TableViewProxy::resetData();
    sections_.clear();
    cellCount = 0;
}

void ZQ50TableViewWithSectionProxy::calculateSections() {
    for (const Row& row : cellViewModels.mid(cellCount)) {
        const QString& key = row->sectionIdentifier;
        // A null key doesn't continue a section, so each such row stands alone. Keys A, A, B, A
        // give three sections of 2, 1 and 1 rows.
        const bool continues = !sections_.isEmpty() && !key.isNull() &&
                               !sections_.last().sectionInfo.isNull() && sections_.last().sectionInfo == key;
        if (!continues) sections_.append({key, {}});
        row->nIndexInSection = sections_.last().models.size();
        sections_.last().models.append(row);
    }
    cellCount = cellViewModels.size();
}

ZQ50TableViewProxy::Row ZQ50TableViewWithSectionProxy::viewModelAtIndexPath(const NSIndexPath& path) const {
    // value() answers an index out of range with an empty row instead of failing.
    return sections_.value(path.section).models.value(path.row);
}

int ZQ50TableViewWithSectionProxy::numberOfRowsInSection(UITableView*, int section) {
    return sections_.value(section).models.size();
}

double ZQ50TableViewWithSectionProxy::heightForHeaderInSection(UITableView*, int section) {
    // While there are no rows at all, the height of the chosen type holds; after that, a section
    // without an identifier gets no header.
    if (!cellViewModels.isEmpty() && sections_.value(section).sectionInfo.isNull()) return 0;
    switch (headers) {
    case TitleHeader:
        return 29;
    case DateHeader:
        return 26;
    case BarMemberHeader:
        return 35;
    default:
        return 0.5;
    }
}

Ref<UIView> ZQ50TableViewWithSectionProxy::viewForHeaderInSection(UITableView*, int section) {
    static const QMap<SectionViewType, QString> layouts{{TitleHeader, "SectionLeftView"},
                                                        {DateHeader, "SectionTimeView"},
                                                        {BarMemberHeader, "SectionForBarMemberListView"}};
    if (!layouts.contains(headers)) return nullptr;
    const Ref<UIView> header = UINib::view(layouts[headers]);
    header->setValueForKey(sections_.value(section).sectionInfo, "model");
    return header;
}

#include "moc_ZQ50TableViewWithSectionProxy.cpp"
