/*
 * A fixture for tests of table proxies: it puts a table on the window, binds a proxy to a source
 * of rows and collects the events that come back. Tests build rows from words, deliver them
 * through the source and read the visible words again. The letter cell's height follows from its
 * text, so that expected heights can be reckoned by hand.
 */
#pragma once

#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "app/ZQ50UI/Table/ZQ50TableViewProxy.h"
#include "platform/ui/UIWindow.h"
#include "tests/app/support/AppTest.h"

// Ten points for each letter of its model.
class LetterCell : public ZQ50TableViewCell {
public:
    // The counter belongs to the fixture and is shared by its cells, so it has to outlive them.
    explicit LetterCell(int& measurements) : measurements(measurements) {}
    double fittingHeight(double) override {
        // Adds 1 for a template cell and 0 for one in the table, so only measuring is counted. A
        // model of three letters is 30 high.
        measurements += isTemplateLayoutCell;
        return 10 * model().toString().size();
    }

private:
    int& measurements;
};

// A table with a proxy, and what comes out of it.
template <typename Proxy>
class BoundTable : public AppTest {
protected:
    BoundTable() {
        put(table, window()->bounds());
        table->setSeparatorStyle(UITableView::SeparatorNone);
        table->registerCell("Letters", [this] { return make<LetterCell>(measurements); });
    }

    static Ref<ZQ50TableViewCellViewModel> row(const QString& text) {
        return ZQ50TableViewCellViewModel::modelWithReuseIdentifier("Letters", text);
    }
    static CellViewModels rows(const QString& words) {
        CellViewModels list;
        for (const QString& word : words.split(' ', Qt::SkipEmptyParts))
            list << row(word);
        return list;
    }

    void deliver(const CellViewModels& list) {
        source.send(list);
        // Laid out at once, so that a test can look at the cells right after delivering.
        table->layoutIfNeeded();
    }
    // Gives null when there is no such cell in the table or it has another class.
    ZQ50TableViewCell* cell(int row, int section = 0) {
        table->layoutIfNeeded();
        return qobject_cast<ZQ50TableViewCell*>(table->cellForRow({section, row}));
    }
    std::string shown() {
        table->layoutIfNeeded();
        QStringList words;
        for (UITableViewCell* cell : table->visibleCells())
            words << cell->valueForKey("model").toString();
        return words.join(' ').toStdString();
    }

    // The order matters: the proxy is made last, from the table and the source above it, and its
    // command writes into events.
    int measurements = 0;
    QList<CellEvent> events;
    Subject<CellViewModels> source;
    Ref<UITableView> table = make<UITableView>();
    Ref<Proxy> proxy =
        make<Proxy>(table.get(), source.signal(), 200,
                    CellEvent::command(nullptr, [this](const CellEvent& event) { events << event; }));
};
