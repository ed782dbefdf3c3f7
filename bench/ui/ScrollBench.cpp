/*
 * Times a table of book rows at several depths: whole frames of scrolling, redrawing all or one
 * label, reloading, and a single row being made, laid out and measured. List is its own data
 * source and builds Row cells on demand, while Row sets its texts from a number, so successive
 * numbers give different content. The drawing benchmarks put the list into a key window and take
 * the screen's picture. The row benchmarks need no window and call the layout directly. The last
 * one leaves text out and uses plain boxes, so that the constraint solver dominates.
 */
#include "platform/ui/UIScreen.h"
#include "platform/ui/UITableView.h"
#include "platform/ui/UIWindow.h"

#include <benchmark/benchmark.h>

#include <cmath>

namespace {
constexpr double usualHeight = 88;

// A row as book lists have it: a cover, a title, a text of two lines, a price and a line below.
class Row : public UITableViewCell {
public:
    Row() {
        UIView* content = contentView();
        for (const Ref<UIView>& view : QList<Ref<UIView>>{cover, title, text, price, line})
            content->addSubview(view);
        cover->setBackgroundColor(QColor("#3a7bd5"));
        cover->setCornerRadius(4);
        line->setBackgroundColor(QColor("#dddddd"));
        title->setFont(UIFont::boldSystemFontOfSize(15));
        text->setFont(UIFont::systemFontOfSize(13));
        text->setNumberOfLines(2);
        price->setFont(UIFont::systemFontOfSize(13));
        // Nothing but the price bounds the title on the right. With its own width required, the
        // price stays whole and a long title gives way.
        price->setHorizontalCompression(layoutPriorityRequired);
        price->setText("￥12.99");
        // The row's height comes from the two bounds on the content's bottom. The cover alone
        // needs 10 + 68 + 10 = 88 points, which is usualHeight, and a taller title and text can
        // push the row beyond it.
        NSLayoutConstraint::activate({
            cover->leftAnchor() == content->leftAnchor() + 15,
            cover->topAnchor() == content->topAnchor() + 10,
            cover->widthAnchor() == 51,
            cover->heightAnchor() == 68,
            title->leftAnchor() == cover->rightAnchor() + 12,
            title->topAnchor() == cover->topAnchor(),
            price->leftAnchor() >= title->rightAnchor() + 8,
            price->rightAnchor() == content->rightAnchor() - 15,
            price->topAnchor() == title->topAnchor(),
            text->leftAnchor() == title->leftAnchor(),
            text->rightAnchor() == content->rightAnchor() - 15,
            text->topAnchor() == title->bottomAnchor() + 6,
            content->bottomAnchor() >= text->bottomAnchor() + 10,
            content->bottomAnchor() >= cover->bottomAnchor() + 10,
            line->leftAnchor() == title->leftAnchor(),
            line->rightAnchor() == content->rightAnchor(),
            line->bottomAnchor() == content->bottomAnchor(),
            line->heightAnchor() == 0.5,
        });
    }

    // Sets both texts that vary, so a reused cell keeps nothing of its former row. The sentence
    // comes one to four times: number 3 gives four and number 4 gives one again.
    void show(int number) {
        title->setText(QString("第%1章 漫长的旅程").arg(number));
        text->setText(QString("那一年的冬天来得特别早，").repeated(1 + number % 4));
    }

    Ref<UIView> cover = make<UIView>(), line = make<UIView>();
    Ref<UILabel> title = make<UILabel>(), text = make<UILabel>(), price = make<UILabel>();
};

// The count of rows is fixed at construction. `cellsMade` grows only when the table asks the
// factory for a new cell, so it shows how well cells are reused.
class List : public UITableView, public UITableViewDataSource {
public:
    explicit List(int count) : UITableView(UIScreen::mainScreen().bounds()), count(count) {
        setRowHeight(automaticDimension);
        setEstimatedRowHeight(usualHeight);
        setSeparatorStyle(SeparatorNone);
        registerCell("row", [this]() -> Ref<UIView> {
            ++cellsMade;
            return make<Row>();
        });
        setDataSource(this);
    }
    int numberOfRowsInSection(UITableView*, int) override { return count; }
    // The cast holds because the one factory registered for "row" makes nothing but Row.
    Ref<UITableViewCell> cellForRow(UITableView*, const NSIndexPath& path) override {
        const Ref<UITableViewCell> cell = dequeueReusableCell("row");
        static_cast<Row*>(cell.get())->show(path.row);
        return cell;
    }
    // The number counts the visible cells and not the table's rows. It must be below the number of
    // cells in sight, as it isn't checked.
    Row* rowInSight(int number) const { return static_cast<Row*>(visibleCells()[number]); }

    int count;
    int cellsMade = 0;
};

// One frame of a quick scroll through so many rows: 20 points further, and every fourth time a new row.
void scrollList(benchmark::State& state) {
    auto window = make<UIWindow>();
    auto list = make<List>(int(state.range(0)));
    window->addSubview(list);
    window->makeKeyAndVisible();
    // The offset runs on through all iterations, whose number the library chooses, so the list
    // must be long. At 88 points or more a row, 10,000 rows last for at least 44,000 frames of 20
    // points.
    double offset = 0;
    for (auto _ : state) {
        list->setContentOffset({0, offset += 20});
        benchmark::DoNotOptimize(UIScreen::mainScreen().picture());
    }
    state.counters["cells"] = list->cellsMade;
}
BENCHMARK(scrollList)->Arg(10000)->Arg(100000)->Unit(benchmark::kMicrosecond);

void drawWholeScreen(benchmark::State& state) {
    auto window = make<UIWindow>();
    auto list = make<List>(100);
    window->addSubview(list);
    window->makeKeyAndVisible();
    for (auto _ : state) {
        // Without this, nothing would have changed since the last picture and there would be
        // little to draw.
        window->setNeedsDisplay();
        benchmark::DoNotOptimize(UIScreen::mainScreen().picture());
    }
}
BENCHMARK(drawWholeScreen)->Unit(benchmark::kMicrosecond);

void drawOneChangedLabel(benchmark::State& state) {
    auto window = make<UIWindow>();
    auto list = make<List>(100);
    window->addSubview(list);
    window->makeKeyAndVisible();
    // Lays the list out first, so that the third visible cell exists when the loop asks for it.
    window->layoutIfNeeded();
    for (auto _ : state) {
        list->rowInSight(2)->price->setNeedsDisplay();
        benchmark::DoNotOptimize(UIScreen::mainScreen().picture());
    }
}
BENCHMARK(drawOneChangedLabel)->Unit(benchmark::kMicrosecond);

void loadList(benchmark::State& state) {
    // The list is in no window and no picture is taken, so drawing stays out of the time.
    auto list = make<List>(10000);
    for (auto _ : state)
        list->reloadData();
}
BENCHMARK(loadList)->Unit(benchmark::kMicrosecond);

void makeRow(benchmark::State& state) {
    for (auto _ : state) {
        auto row = make<Row>();
        // Number 3 gives the longest text, with the sentence four times.
        row->show(3);
        row->setFrame({0, 0, 375, usualHeight});
        row->layoutIfNeeded();
    }
}
BENCHMARK(makeRow)->Unit(benchmark::kMicrosecond);

// One row is kept and only its texts change, as when a cell is reused. The number rises each time,
// so the title is new in each pass.
void layOutRowAgain(benchmark::State& state) {
    auto row = make<Row>();
    row->setFrame({0, 0, 375, usualHeight});
    int number = 0;
    for (auto _ : state) {
        row->show(++number);
        row->layoutIfNeeded();
    }
}
BENCHMARK(layOutRowAgain)->Unit(benchmark::kMicrosecond);

void measureRowHeight(benchmark::State& state) {
    auto row = make<Row>();
    int number = 0;
    for (auto _ : state) {
        row->show(++number);
        // The row has no frame here: the width is passed in and the height is asked for.
        benchmark::DoNotOptimize(row->fittingHeight(375));
    }
}
BENCHMARK(measureRowHeight)->Unit(benchmark::kMicrosecond);

// The solver alone: a row gets another width, and its wishes are served again.
void solveRow(benchmark::State& state) {
    // A fixed size of its own keeps the measuring of text out of the result.
    class Box : public UIView {
        QSizeF intrinsicContentSize() const override { return {60, 20}; }
    };
    auto row = make<UIView>(QRectF(0, 0, 375, usualHeight));
    Ref<UIView> before = row;
    // Chains ten boxes from left to right, the first to the row's edge and each later one to the
    // box before it. Each must also end 4 points before the row's right edge.
    for (int index = 0; index < 10; ++index) {
        auto box = make<Box>();
        row->addSubview(box);
        const bool isFirst = before == row;
        NSLayoutConstraint::activate(
            {box->leftAnchor() == (isFirst ? row->leftAnchor() : before->rightAnchor()) + 4,
             box->rightAnchor() <= row->rightAnchor() - 4, box->centerYAnchor() == row->centerYAnchor()});
        before = box;
    }
    // At full size the boxes need 10 × 64 + 4 = 644 points, which fit into 900 but not into 300.
    // The width changes in each pass, so the solver moves between a roomy row and one where boxes
    // must give way.
    double width = 300;
    for (auto _ : state) {
        row->setWidth(width = width == 300 ? 900 : 300);
        row->layoutIfNeeded();
    }
}
BENCHMARK(solveRow)->Unit(benchmark::kMicrosecond);
}
