/*
 * Declares a routable page that needs a column code and owns the business that pages through the
 * column's lists. The base class drives it through the overrides: data first, then the interface,
 * then loads by cursor.
 */
#pragma once

#include "app/Home/SubHome/FeaturedBookListBusiness.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"
#include "app/ZQFramework/Route/Scheme.h"

// sb://SubHome/FeaturedBookListController: all book lists of a column.
class FeaturedBookListController : public ZQTableContentWithProxyViewController, public Routable {
    Q_OBJECT
    FIELD(QString, booklistColumnCode)
    FIELD(QString, vcTitle) // without it, the column's name
public:
    Schemes schemes() const override;
    void buildData() override;
    void buildUI() override;
    void loadData(const QVariant& cursor) override;
    void handleTableCellEvent(const CellEvent& event) override;
    ZQPromptMetadata promptMetadataForError(int code) override;

private:
    // Const, because buildData() hands this same object to the base and listens to its title;
    // replacing it would leave both with the old one.
    const Ref<FeaturedBookListBusiness> featuredBooklistBusiness = make<FeaturedBookListBusiness>();
};
