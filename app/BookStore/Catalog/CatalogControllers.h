#pragma once

#include "app/BookStore/Catalog/BookCatalogBusiness.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"

// What the two pages with a table of contents share.
class CatalogController : public ZQTableContentWithProxyViewController {
    Q_OBJECT
    FIELD(QString, bookName)
    FIELD(QString, author)
public:
    void buildData() override;
    void buildUI() override;
    ZQPromptMetadata promptMetadataForError(int code) override;
    void handleTableCellEvent(const CellEvent&) override {} // the entries lead nowhere

protected:
    const Ref<BookCatalogBusiness> catalogBusiness = make<BookCatalogBusiness>();
};

// sb://BookStore/BookCatalogController: of an e-book, or a hundred chapters of a serial or a comic.
class BookCatalogController : public CatalogController {
    Q_OBJECT
    FIELD(QString, bookID)
    FIELD(int, bookType)
    FIELD(bool, isOwned)
public:
    void loadData(const QVariant&) override;

private:
    void showRange();
    void pickRange();

    NSRange range{0, BookCatalogBusiness::rangeLength};
};

// sb://BookStore/PaperBookCatalogController
class PaperBookCatalogController : public CatalogController {
    Q_OBJECT
    FIELD(QString, catalog)
public:
    void loadData(const QVariant&) override { catalogBusiness->getPbookCatalog(catalog, bookName, author); }
};
