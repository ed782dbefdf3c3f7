/*
 * Declares the controller that ties together the book's business object, the e-book actions and
 * the toolbar. The route fills in the fields, loadData sends them with its request, and the cells
 * report back through the handler slots, which are named after their cell classes. The private
 * methods work on the loaded book and do the navigation.
 */
#pragma once

#include "app/BookStore/Detail/Buttons/BookDetailHeaderCell.h"
#include "app/BookStore/Detail/Buttons/PaperBookBuyCell.h"
#include "app/BookStore/Detail/Cells/AddressCell.h"
#include "app/BookStore/Detail/Cells/BookBarCells.h"
#include "app/BookStore/Detail/Cells/BookCountCell.h"
#include "app/BookStore/Detail/Page/BookDetailToolbar.h"
#include "app/BookStore/Detail/Page/EbookActions.h"
#include "app/Shared/AlsoView/AlsoViewCell.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"
#include "app/ZQFramework/Route/Scheme.h"

// sb://BookStore/BookDetailController: the page of an e-book, a serial, a comic or a paper book.
class BookDetailController : public ZQTableContentWithProxyViewController, public Routable {
    Q_OBJECT
    FIELD(QString, saleOrProductID)
    FIELD(QString, mediaID)
    FIELD(int, bookType)
    FIELD(QString, channelID)
    FIELD(Ref<Object>, bookModel) // the caller's own record; the page asks the server all the same
    FIELD(QString, orderSource)
    FIELD(Ref<BookDetailToolbar>, toolbar)
public:
    Schemes schemes() const override;
    void buildData() override;
    void buildUI() override;
    void viewWillAppear(bool animated) override;
    void loadData(const QVariant&) override;
    ZQPromptMetadata promptMetadataForError(int code) override;
    void handleTableCellEvent(const CellEvent& event) override;

    Q_SLOT void handleBookDetailHeaderCellEvent(BookDetailHeaderCell* cell, const NSIndexPath&, int event,
                                                UIView* sender);
    Q_SLOT void handlePaperBookBuyCellEvent(PaperBookBuyCell*, const NSIndexPath&, int event, UIView* sender);
    // The cell's own event repeats the stock request at once, while a tap on the row may open the
    // region picker.
    Q_SLOT void handleAddressCellEvent(AddressCell*, const NSIndexPath&, int, UIView*) { reloadStock(); }
    Q_SLOT void handleBookCountCellEvent(BookCountCell* cell, const NSIndexPath&, int, UIView*);
    // The header row shares the posting path with the empty row, including its sign-in check.
    Q_SLOT void handleBookBarHeaderCellEvent(BookBarHeaderCell*, const NSIndexPath&, int, UIView*) {
        writePost();
    }
    Q_SLOT void handleBookBarEmptyCellEvent(BookBarEmptyCell*, const NSIndexPath&, int event, UIView*);
    Q_SLOT void handleBookBarMemberCountCellEvent(BookBarMemberCountCell*, const NSIndexPath&, int, UIView*);
    Q_SLOT void handleAlsoViewCellEvent(AlsoViewCell*, const NSIndexPath&, int, UIView*,
                                        const Tuple& parameters);

    Q_SLOT void collect();
    Q_SLOT void share();
    Q_SLOT void addToCart();
    Q_SLOT void buyAtOnce();

private:
    // Valid only after a book has loaded, since it dereferences the view model without a check.
    // Code that may run earlier must test detail->viewModel first, as showStanding does.
    BookViewModel& book() const { return *detail->viewModel; }
    void showStanding();
    void rowTapped(const ZQ50TableViewCellViewModel& row);
    void openOtherEdition();
    void openCatalog();
    void pickRegion();
    void reloadStock();
    void writePost();

    // Must stay declared before ebookActions: members are built in order of declaration, and
    // ebookActions is constructed with a reference to this object. Destruction runs the other way
    // round, so the actions' member goes first.
    const Ref<BookDetailBusiness> detail = make<BookDetailBusiness>();
    const Ref<EbookActions> ebookActions = make<EbookActions>(*this, *detail);
};
