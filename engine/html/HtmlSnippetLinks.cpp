// What can be clicked on a page: boxes over the links, the sound and the films.
#include "engine/css/CSSStyle.h"
#include "engine/html/CHtmlSnippetOutputSystem.h"
#include "engine/html/HtmlEscape.h"
#include "engine/layout/BasePage.h"
#include "engine/model/ALabel.h"
#include "engine/model/MediaLabel.h"
#include "engine/model/TextElement.h"
#include "engine/text/Strings.h"
#include "engine/text/Unicode.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

int wholePixels(float value) { return static_cast<int>(value); }

// Elements side by side, as one box.
std::vector<Rect> findRuns(const ElementList& elements, const std::vector<LinePart>& parts) {
    std::vector<Rect> runs;
    float baseline = 0;
    bool isText = false;
    for (const LinePart& part : parts) {
        for (int i = part.first; i <= part.last; ++i) {
            const BaseElement* element = elements[static_cast<size_t>(i)];
            if (!element) continue;
            const Rect place = part.getPlace(i);
            // For text, place.top is the baseline, so text joins the last run when it stands on
            // the same line, even from another part. Anything else starts a run of its own. isText
            // begins as false, so runs.back() is reached only after a push.
            if (isText && element->isText() && std::abs(place.top - baseline) <= 0.001f) {
                runs.back().right = place.right;
                continue;
            }
            isText = element->isText();
            baseline = place.top;
            const BaseLabel* label = element->getTagLabel();
            const CSSStyle* style = label ? label->getComputedStyle() : nullptr;
            float size = style ? style->fontSize : 0;
            // Text reaches 0.85 of the font size above the baseline and 0.15 below it: size 20 on
            // baseline 100 gives 83 to 103. The first element's font size decides for the whole
            // run.
            Rect text{place.left, baseline - 0.85f * size, place.right, baseline + 0.15f * size};
            runs.push_back(isText ? text : place);
        }
    }
    // This waits until the end, since a run's right edge may still move while elements join it.
    std::erase_if(runs, [](const Rect& run) { return run.right <= run.left; });
    return runs;
}

// Joins the label's characters as UTF-8 without its ruby text; an element that isn't text counts
// as a space. The end index is inclusive, so it is clipped to the last element.
std::string textOf(const ElementList& elements, const BaseLabel& label) {
    std::string text;
    int last = std::min(label.getEndIndex(), static_cast<int>(elements.size()) - 1);
    for (int i = label.getStartIndex(); i <= last; ++i) {
        const BaseElement* element = elements[static_cast<size_t>(i)];
        if (!element || element->isInRubyText()) continue;
        if (element->followsSpace() && !text.empty()) text += ' ';
        appendUtf8(element->isText() ? getCharacter(*element) : U' ', text);
    }
    return text;
}

const char* flag(bool isSet, const char* text) { return isSet ? text : ""; }

}

// An empty result means that there is nothing to click, and addLabelLinks stops on it. A label
// other than A counts only with the class ConLink, and then its own text is the target.
std::string CHtmlSnippetOutputSystem::linkTarget(const ElementList& elements, const BaseLabel& label) const {
    if (label.getKind() != TagKind::A) {
        // The class holds for all labels inside; one box is enough.
        const BaseLabel* parent = label.getParent();
        bool isOutermost =
            label.hasClass(LabelClass::ConLink) && !(parent && parent->hasClass(LabelClass::ConLink));
        return isOutermost && label.getKind() != TagKind::LabelText ? textOf(elements, label) : std::string();
    }
    const auto& link = static_cast<const ALabel&>(label);
    // An anchor link without a path points into this chapter, so the chapter's path is put in: in
    // "a.html" the anchor "n1" gives "a.html#n1".
    bool isInThisFile = link.getLinkType() == LinkType::Anchor && link.getHrefPath().empty();
    std::string target = isInThisFile ? getFilePath() : link.getHrefPath();
    return link.getHrefAnchor().empty() ? target : target + "#" + link.getHrefAnchor();
}

void CHtmlSnippetOutputSystem::addLabelLinks(const ElementList& elements, const BaseLabel& label,
                                             const std::vector<LinePart>& parts) {
    if (parts.empty()) return;
    bool isVideo = label.getKind() == TagKind::Video;
    bool isMedia = isVideo || label.getKind() == TagKind::Audio;
    std::string target = isMedia ? std::string() : linkTarget(elements, label);
    if (!isMedia && target.empty()) return;

    std::vector<Rect> runs = findRuns(elements, parts);
    auto place = [this](const Rect& run) {
        return "style=\"position: absolute; cursor: pointer; z-index: 1001; " + placeOf(run) + "\">";
    };
    if (!isMedia) {
        // A link broken over two lines gets two boxes with the same target.
        for (const Rect& run : runs)
            layers.links += "<div to_url=\"" + escapeHtmlAttribute(target) + "\" " + place(run) + "</div>\n";
        return;
    }
    // The code below needs a last run, and findRuns may have dropped them all.
    if (runs.empty()) return;
    const auto& media = static_cast<const MediaLabel&>(label);
    std::string html = "<div>";
    // The last box stays open so that the player lies inside it; the final line of the method
    // closes it together with the outer div.
    for (const Rect& run : runs)
        html += std::string("<div class=\"") + (isVideo ? "videoControl" : "audioControl") + "\" " +
                place(run) + (&run == &runs.back() ? "" : "</div>");
    std::string source = escapeHtmlAttribute(media.getSrc());
    const char* autoplay = flag(media.isAutoplay(), "autoplay=\"autoplay\"");
    const char* loop = flag(media.isLoop(), "loop=\"loop\"");
    if (isVideo) {
        // The cast holds for Video labels only. The film takes its size from the last run, with
        // fractions cut off: 320.9 becomes 320.
        std::string poster = escapeHtmlAttribute(static_cast<const CVideoLabel&>(media).getPoster());
        html += "<video src=\"" + source + "\"  poster=\"" + poster +
                formatString("\" %s %s %s width=\"%d\" height=\"%d\"></video>",
                             flag(media.hasControls(), "controls=\"controls\""), autoplay, loop,
                             wholePixels(runs.back().width()), wholePixels(runs.back().height()));
    } else {
        html +=
            "<audio src=\"" + source + formatString("\" class=\"audio\" %s %s></audio>\n", autoplay, loop);
    }
    layers.links += html + "</div></div>\n";
}

}
