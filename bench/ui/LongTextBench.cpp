/*
 * Times laying out and drawing a text of 50,000 short lines in a narrow bubble. One benchmark
 * makes a new layout in each iteration and asks for its size, while the other makes a single
 * layout beforehand and times the drawing alone.
 */
#include "platform/ui/text/TextLayout.h"

#include <QImage>
#include <QPainter>

#include <benchmark/benchmark.h>

namespace {
// A message as a stranger may send one.
QString manyLines() {
    constexpr int count = 50'000;
    QString text;
    for (int line = 0; line < count; ++line)
        text += QString::number(line) + "行\n";
    return text;
}

TextLayout::Options inBubble() {
    TextLayout::Options options;
    options.width = 200;
    options.font = UIFont::systemFontOfSize(14);
    return options;
}

void setLongText(benchmark::State& state) {
    const QString text = manyLines();
    TextLayout::Options options = inBubble();
    for (auto _ : state) {
        options.width += 0.1; // otherwise it would be known already
        benchmark::DoNotOptimize(TextLayout(text, options).size());
    }
}
BENCHMARK(setLongText)->Unit(benchmark::kMillisecond);

// A screen in its middle.
void drawLongText(benchmark::State& state) {
    const TextLayout layout(manyLines(), inBubble());
    QImage screen(200, 667, QImage::Format_ARGB32_Premultiplied);
    QPainter painter(&screen);
    // The clip leaves one screen of 200 by 667 to be painted. The layout is moved up by half its
    // height, so the screen begins at the middle of the text.
    painter.setClipRect(screen.rect());
    for (auto _ : state)
        layout.draw(painter, {0, -layout.size().height() / 2});
}
BENCHMARK(drawLongText)->Unit(benchmark::kMillisecond);
}
