/*
 * Declares the page for one book's notes, which gets its book from routed strings and its rows
 * from a business of its own. The overridden steps prepare data and views, and loadData fetches
 * one page at the given cursor. Taps come in through the slots, and the cell event handler is the
 * way to both sharing and deleting. The business is made together with the page and is not
 * exchanged afterwards.
 */
#pragma once

#include "app/UserCenter/Notes/NoteCells.h"
#include "app/UserCenter/Notes/ZQBookNoteDetailBusiness.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"
#include "app/ZQFramework/Route/Scheme.h"

// sb://UserCenter/ZQBookNoteDetailController: the user's notes and underlines of one book.
class ZQBookNoteDetailController : public ZQTableContentWithProxyViewController, public Routable {
    Q_OBJECT
    FIELD(QString, productID)
    FIELD(QString, bookCoverUrl) // these three fill the header until the notes are there
    FIELD(QString, bookName)
    FIELD(QString, author)
    FIELD(QString, versionTime)

    FIELD(Ref<ZQ50CoverView>, bookCover)
    FIELD(Ref<UILabel>, bookNameLabel)
    FIELD(Ref<UILabel>, authorLabel)
    FIELD(Ref<UILabel>, noteCountLabel)
    FIELD(Ref<UIButton>, readButton)

public:
    Schemes schemes() const override;
    void buildData() override;
    void buildUI() override;
    // Keeps the prompt below what stands above the table: a table at y 180 gives a top inset of
    // 180. It is set at layout, as the table's position is needed for it.
    void layoutUI() override { promptEdgeInsets = makeInsets(tableView->y(), 0, 0, 0); }
    void viewDidAppear(bool animated) override;
    void loadData(const QVariant& cursor) override;

    Q_SLOT void showDetail();
    Q_SLOT void handleZQBookNoteDetailCellEvent(ZQBookNoteDetailCell* cell, const NSIndexPath&, int event,
                                                UIView*);

private:
    void showBook(const QString& cover, const QString& title, const QString& writer);
    void showAnswer();
    void askToDelete(const Ref<BookNoteDetailModel>& note);
    void deleteBookNote(BookNoteDetailModel& note);
    void share(const BookNoteDetailModel& note);

    const Ref<ZQBookNoteDetailBusiness> bookNoteDetailBusiness = make<ZQBookNoteDetailBusiness>();
};
