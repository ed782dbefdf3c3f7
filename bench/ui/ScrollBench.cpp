#include "platform/ui/UILabel.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/UIWindow.h"

#include <benchmark/benchmark.h>

#include <cmath>

namespace {
constexpr double rowHeight = 88;

// A row as book lists have it: a cover, a title, a text of two lines, a price and a line below.
class Row : public UIView {
public:
    Row() {
        setBackgroundColor(Qt::white);
        for (const Ref<UIView>& view : QList<Ref<UIView>>{cover, title, text, price, line})
            addSubview(view);
        cover->setBackgroundColor(QColor("#3a7bd5"));
        cover->setCornerRadius(4);
        line->setBackgroundColor(QColor("#dddddd"));
        title->setFont(UIFont::boldSystemFontOfSize(15));
        text->setFont(UIFont::systemFontOfSize(13));
        text->setNumberOfLines(2);
        price->setFont(UIFont::systemFontOfSize(13));
        price->setHorizontalCompression(layoutPriorityRequired);
        price->setText("￥12.99");
        NSLayoutConstraint::activate({
            cover->leftAnchor() == leftAnchor() + 15,
            cover->topAnchor() == topAnchor() + 10,
            cover->widthAnchor() == 51,
            cover->heightAnchor() == 68,
            title->leftAnchor() == cover->rightAnchor() + 12,
            title->topAnchor() == cover->topAnchor(),
            price->leftAnchor() >= title->rightAnchor() + 8,
            price->rightAnchor() == rightAnchor() - 15,
            price->topAnchor() == title->topAnchor(),
            text->leftAnchor() == title->leftAnchor(),
            text->rightAnchor() == rightAnchor() - 15,
            text->topAnchor() == title->bottomAnchor() + 6,
            bottomAnchor() >= text->bottomAnchor() + 10,
            bottomAnchor() >= cover->bottomAnchor() + 10,
            line->leftAnchor() == title->leftAnchor(),
            line->rightAnchor() == rightAnchor(),
            line->bottomAnchor() == bottomAnchor(),
            line->heightAnchor() == 0.5,
        });
    }

    void show(int number) {
        title->setText(QString("第%1章 漫长的旅程").arg(number));
        text->setText(QString("那一年的冬天来得特别早，").repeated(1 + number % 4));
    }

    Ref<UIView> cover = make<UIView>(), line = make<UIView>();
    Ref<UILabel> title = make<UILabel>(), text = make<UILabel>(), price = make<UILabel>();
};

// Shows the rows around its offset and uses each again when it has gone out of sight.
class List : public UIView {
public:
    List() : UIView(UIScreen::mainScreen().bounds()) {
        setClipsToBounds(true);
        for (int index = 0; index < int(height() / rowHeight) + 2; ++index) {
            rows.append(make<Row>());
            numbers.append(-1);
            addSubview(rows.last());
        }
    }

    void scrollTo(double offset) {
        setBounds({0, offset, width(), height()});
        const int first = std::floor(offset / rowHeight);
        for (int number = first; number < first + rows.size(); ++number) {
            const int index = number % rows.size();
            if (std::exchange(numbers[index], number) == number) continue;
            rows[index]->show(number);
            rows[index]->setFrame({0, number * rowHeight, width(), rowHeight});
        }
    }

    QList<Ref<Row>> rows;
    QList<int> numbers;
};

// One frame of a quick scroll: 20 points further, and every fourth time a new row.
void scrollList(benchmark::State& state) {
    auto window = make<UIWindow>();
    auto list = make<List>();
    window->addSubview(list);
    window->makeKeyAndVisible();
    double offset = 0;
    for (auto _ : state) {
        list->scrollTo(offset += 20);
        benchmark::DoNotOptimize(UIScreen::mainScreen().picture());
    }
}
BENCHMARK(scrollList)->Unit(benchmark::kMicrosecond);

void drawWholeScreen(benchmark::State& state) {
    auto window = make<UIWindow>();
    auto list = make<List>();
    window->addSubview(list);
    window->makeKeyAndVisible();
    list->scrollTo(0);
    for (auto _ : state) {
        window->setNeedsDisplay();
        benchmark::DoNotOptimize(UIScreen::mainScreen().picture());
    }
}
BENCHMARK(drawWholeScreen)->Unit(benchmark::kMicrosecond);

void drawOneChangedLabel(benchmark::State& state) {
    auto window = make<UIWindow>();
    auto list = make<List>();
    window->addSubview(list);
    window->makeKeyAndVisible();
    list->scrollTo(0);
    for (auto _ : state) {
        list->rows[2]->price->setNeedsDisplay();
        benchmark::DoNotOptimize(UIScreen::mainScreen().picture());
    }
}
BENCHMARK(drawOneChangedLabel)->Unit(benchmark::kMicrosecond);

void makeRow(benchmark::State& state) {
    for (auto _ : state) {
        auto row = make<Row>();
        row->show(3);
        row->setFrame({0, 0, 375, rowHeight});
        row->layoutIfNeeded();
    }
}
BENCHMARK(makeRow)->Unit(benchmark::kMicrosecond);

void layOutRowAgain(benchmark::State& state) {
    auto row = make<Row>();
    row->setFrame({0, 0, 375, rowHeight});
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
        benchmark::DoNotOptimize(row->systemLayoutSizeFitting({375, 0}, layoutPriorityRequired));
    }
}
BENCHMARK(measureRowHeight)->Unit(benchmark::kMicrosecond);

// The solver alone: a row gets another width, and its wishes are served again.
void solveRow(benchmark::State& state) {
    class Box : public UIView {
        QSizeF intrinsicContentSize() const override { return {60, 20}; }
    };
    auto row = make<UIView>(QRectF(0, 0, 375, rowHeight));
    Ref<UIView> before = row;
    for (int index = 0; index < 10; ++index) {
        auto box = make<Box>();
        row->addSubview(box);
        const bool isFirst = before == row;
        NSLayoutConstraint::activate({box->leftAnchor() == (isFirst ? row->leftAnchor() : before->rightAnchor()) + 4,
                                      box->rightAnchor() <= row->rightAnchor() - 4,
                                      box->centerYAnchor() == row->centerYAnchor()});
        before = box;
    }
    double width = 300;
    for (auto _ : state) {
        row->setWidth(width = width == 300 ? 900 : 300);
        row->layoutIfNeeded();
    }
}
BENCHMARK(solveRow)->Unit(benchmark::kMicrosecond);
}
