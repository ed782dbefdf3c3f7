/*
 * Declares a list page that hands its one business to MyListController and sends loads and taps to
 * the same object.
 */
#pragma once

#include "app/UserCenter/Lists/MyListController.h"
#include "app/UserCenter/Notes/ZQBookNoteListBusiness.h"

// sb://UserCenter_New/MyNoteController: the user's books that have notes.
class MyNoteController : public MyListController {
    Q_OBJECT

public:
    void buildData() override;
    void loadData(const QVariant& cursor) override;
    void handleTableCellEvent(const CellEvent& event) override;

private:
    // Must return the same object each time: the base connects to it once and later reads the
    // total from it.
    Ref<MyListBusiness> list() const override { return bookNoteListBusiness; }

    const Ref<ZQBookNoteListBusiness> bookNoteListBusiness = make<ZQBookNoteListBusiness>();
};
