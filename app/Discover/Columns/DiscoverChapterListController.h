/*
 * Declares the page that lists a column's articles, which a link opens with the column's number.
 * The number chooses what column loads and where a tapped card leads, and proxy holds the rows of
 * the pages loaded so far.
 */
#pragma once

#include "app/Discover/Columns/DiscoverChapterListBusiness.h"
#include "app/ZQ50UI/Table/CellEvent.h"
#include "app/ZQ50UI/Table/ZQ50TableViewWithSectionProxy.h"
#include "app/ZQ50UI/Table/ZQTableContentViewController.h"
#include "app/ZQFramework/Route/Scheme.h"

class DiscoverChapterListItemCell;
class DiscoverChapterListItemModel;

// sb://Discover/DiscoverChapterListController: the articles of a column, under their days.
class DiscoverChapterListController : public ZQTableContentViewController, public Routable {
    Q_OBJECT
    FIELD(int, targetSource) // from a link
    FIELD(Ref<ZQ50TableViewWithSectionProxy>, proxy)
public:
    Schemes schemes() const override { return {{"targetSource", {Scheme::Required, "int"}}}; }
    void buildData() override;
    void buildUI() override;
    void loadData(const QVariant& cursor) override;
    ZQPromptMetadata promptMetadataForError(int code) override;

private:
    // A plain cast without a range check, so a number from a link goes on as it is.
    TargetSource::Kind source() const { return TargetSource::Kind(targetSource); }
    void followCursor();
    void handleTableCellEvent(const CellEvent& event);

    const Ref<DiscoverChapterListBusiness> column = make<DiscoverChapterListBusiness>();
};
