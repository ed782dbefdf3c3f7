/*
 * Measures how fast a chapter held in memory is parsed, and how fast it is searched. Both
 * benchmarks build their text with the same generator and report elements per second, so runs with
 * chapters of different length can be compared.
 */
#include "engine/readers/BookReader.h"

#include <benchmark/benchmark.h>

using namespace engine;

namespace {

// Paragraphs of about a hundred characters, each with a link and an emphasis.
std::string makeChapter(int64_t paragraphs) {
    std::string text = "<html><head><title>t</title></head><body>";
    for (int64_t i = 0; i < paragraphs; ++i)
        text += "<p class='c" + std::to_string(i % 7) +
                "'>It is a way I have of driving off the <em>spleen</em>, and regulating the "
                "<a href='#n'>circulation</a> of the blood.</p>\n";
    return text + "</body></html>";
}

void readLongChapter(benchmark::State& state) {
    const std::string chapter = makeChapter(state.range(0));
    size_t elements = 0;
    for (auto _ : state) {
        // A new reader for each pass keeps elements of the last one out of the count; its
        // construction and destruction are timed too.
        BookReader reader;
        reader.openBuffer(chapter, "/one.xhtml");
        elements = reader.getElements().size();
    }
    state.SetItemsProcessed(state.iterations() * static_cast<int64_t>(elements));
}

void searchLongChapter(benchmark::State& state) {
    BookReader reader;
    // Opened once outside the loop, so that only the search is timed.
    reader.openBuffer(makeChapter(state.range(0)), "/one.xhtml");
    for (auto _ : state)
        reader.searchText({"blood", false, 20}, [](const SearchHit&) { return true; });
    state.SetItemsProcessed(state.iterations() * static_cast<int64_t>(reader.getElements().size()));
}

}

BENCHMARK(readLongChapter)->Arg(100)->Arg(5000)->Unit(benchmark::kMillisecond);
BENCHMARK(searchLongChapter)->Arg(5000)->Unit(benchmark::kMillisecond);
