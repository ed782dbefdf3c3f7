/*
 * Measures how long it takes to compute the styles of a whole tree of labels against a large style
 * sheet. The sheet and the tree are built once, outside the timed loop, and each pass runs a new
 * styler over the same labels.
 */
#include "engine/css/PageStyle.h"
#include "engine/model/BaseLabel.h"
#include "engine/rules/LabelStyler.h"

#include <benchmark/benchmark.h>

using namespace engine;

namespace {

CSSStyleSheetPtr makeSheet() {
    std::string text = "p {margin: 0} body p {color: black} p > span {color: red} [lang] {color: blue}";
    // Adds a thousand rules. No label here has the class d, so the first of each pair never
    // matches.
    for (int i = 0; i < 500; ++i)
        text += ".c" + std::to_string(i) + " .d {color: red} p.c" + std::to_string(i) + " {margin: 1em}";
    auto sheet = std::make_shared<CSSStyleSheet>();
    sheet->parseText(text, {});
    return sheet;
}

SharedAttributes makeAttributes(int i) {
    auto attributes = std::make_shared<TagAttributes>();
    // Label 53 gets the class c3. Only c0 to c49 occur, so the rules for the other 450 classes are
    // tried for nothing.
    attributes->className = "c" + std::to_string(i % 50) + " other";
    attributes->id = "p" + std::to_string(i);
    attributes->all = {{"class", attributes->className}, {"id", attributes->id}};
    return attributes;
}

// A chapter of paragraphs with two spans each, every one with an id of its own.
void styleLongChapter(benchmark::State& state) {
    const CSSStyleSheetPtr sheet = makeSheet();
    PageStyle page;
    std::vector<std::unique_ptr<BaseLabel>> labels;
    const auto add = [&](BaseLabel* parent, TagKind kind) {
        // The size is read before the label is added, so it is the label's own index. The pointer
        // stays valid when the vector grows, since only the owning pointers move.
        BaseLabel* label =
            labels.emplace_back(std::make_unique<BaseLabel>(kind, 0, makeAttributes(int(labels.size()))))
                .get();
        if (parent) parent->addChild(label);
        return label;
    };
    BaseLabel* body = add(nullptr, TagKind::Body);
    // Labels come in threes after the body: 1000 gives 1 + 3 * 333, exactly 1000.
    while (int64_t(labels.size()) < state.range(0)) {
        BaseLabel* paragraph = add(body, TagKind::P);
        add(paragraph, TagKind::Span);
        add(paragraph, TagKind::Em);
    }
    for (auto _ : state) {
        LabelStyler styler;
        styler.setStyleSheet(sheet);
        for (const auto& label : labels)
            styler.computeLabelStyles(*label, page, false, false);
    }
    state.SetItemsProcessed(state.iterations() * int64_t(labels.size()));
}

}

BENCHMARK(styleLongChapter)->Arg(1000)->Arg(100000)->Unit(benchmark::kMillisecond);
