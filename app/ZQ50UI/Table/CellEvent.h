#pragma once

#include "platform/core/Command.h"
#include "platform/core/Tuple.h"
#include "platform/ui/UITableView.h"

// What a cell tells its page travels as the tuple (cell, number, sender, …); this reads one.
struct CellEvent {
    // The proxy's own, with the index path as fourth value. Each class of cells counts its events from 0.
    enum { Selected = -1, WillDisplay = -2 };

    // For a page that makes its proxy itself. Once the owner has gone, events are dropped.
    static Ref<Command> command(const Context& owner, const std::function<void(const CellEvent&)>& handle);

    explicit CellEvent(const Tuple& parameters);

    // Calls the page's slot that is named after the cell's class; the last parameter may be left out, the
    // number may be an enumeration and the sender of any type that holds it:
    //     Q_SLOT void handleBookCellEvent(BookCell*, const NSIndexPath&, int event, UIView* sender, const
    //     Tuple&);
    void dispatchTo(Object& page) const;

    Tuple parameters;
    Ref<UITableViewCell> cell;
    int number;
    QVariant sender;
    NSIndexPath indexPath; // none when the cell is no longer shown
};
