/*
 * Measures the drawing of a laid out page of text, and of a single glyph below it. For a page, the
 * text is parsed and laid out once, and the timed loop only renders page 0 into a bitmap in
 * memory. The English and the Chinese benchmark differ in nothing but the sentence they repeat.
 */
#include "engine/canvas/GlyphBlend.h"
#include "engine/css/PageStyle.h"
#include "engine/draw/CBookRender.h"
#include "engine/layout/DocumentLayout.h"
#include "engine/readers/BookReader.h"

#include <benchmark/benchmark.h>

#include <QImage>

namespace engine {

namespace {

constexpr int Width = 750, Height = 1334;

void drawPageOf(benchmark::State& state, const std::string& sentence) {
    PageStyle style;
    style.setScreenWidth(Width);
    style.setScreenHeight(Height);
    style.setMarginHorizontal(45);
    style.setNumberOfCharsOneLine(19);
    std::string page = "<html><body><p>";
    for (int i = 0; i < 60; i++)
        page += sentence;
    BookReader reader;
    // The style has to be set before the buffer is opened and to outlive the reader, which is
    // given only its address.
    reader.setPageStyle(&style);
    reader.openBuffer(page + "</p></body></html>", "page.xhtml");
    DocumentLayout layout(reader);
    layout.run();

    QImage image(Width, Height, QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::white);
    // The bitmap draws straight into the memory of the image, so the image must stay alive and
    // unchanged in size.
    BitmapTarget bitmap{Width, Height, PixelFormat::Argb32, image.bytesPerLine(), 326, image.bits()};
    RenderTarget target;
    target.bitmap = &bitmap;
    target.clip = {0, 0, Width, Height};
    CBookRender render;
    for (auto _ : state)
        if (render.drawPage(&layout, target, {0}) != PageDrawn)
            state.SkipWithError("The page can't be drawn");
    const auto [first, last] = layout.getPage(0)->getElementRange();
    // Both ends of the range count: elements 0 to 99 are 100.
    state.counters["characters"] = last - first + 1;
}

void drawEnglishPage(benchmark::State& state) {
    drawPageOf(state, "Call me Ishmael. Some years ago, never mind how long precisely, I went to sea. ");
}
BENCHMARK(drawEnglishPage)->Unit(benchmark::kMicrosecond);

void drawChinesePage(benchmark::State& state) {
    drawPageOf(state, "床前明月光，疑是地上霜。举头望明月，低头思故乡。");
}
BENCHMARK(drawChinesePage)->Unit(benchmark::kMicrosecond);

// One letter of 34 pixels: mostly blank, with a stem and soft edges.
void blendGlyph(benchmark::State& state) {
    constexpr int width = 18, rows = 25;
    std::vector<uint8_t> covered(width * rows);
    for (int i = 0; i < width * rows; i++) {
        int x = i % width;
        // Columns 4 to 6 are solid, 3 and 7 are soft, and the other 13 of 18 are blank.
        covered[i] = x > 3 && x < 7 ? 255 : x == 3 || x == 7 ? 120 : 0;
    }
    std::vector<uint32_t> pixels(Width * rows, 0xFFFFFFFF);
    auto* target = reinterpret_cast<uint8_t*>(pixels.data());
    for (auto _ : state) {
        blendCoverage32(target, Width * 4, {covered.data(), width, width, rows}, 0xFF222222);
        // Makes the compiler treat the pixels as read, so that it can't drop the blending.
        benchmark::ClobberMemory();
    }
}
BENCHMARK(blendGlyph);

}

}
