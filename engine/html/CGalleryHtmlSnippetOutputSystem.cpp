/*
 * Builds a slider slide by slide. The picture named by beginSlide is kept apart as the slide's
 * ground, while all else goes into the layers of the base class; closeSlide joins the two and
 * empties them for the next slide. So each slide needs beginSlide before its drawing and
 * closeSlide after it, and getHtml shows closed slides only.
 */
#include "engine/html/CGalleryHtmlSnippetOutputSystem.h"

#include "engine/text/Strings.h"

#include <cmath>

namespace engine {

CGalleryHtmlSnippetOutputSystem::CGalleryHtmlSnippetOutputSystem(const Rect& area, const Rect& indicator,
                                                                 const std::string& filePath)
    : CHtmlSnippetOutputSystem(filePath) {
    // Has to come first, because placeOf measures from the screen that this sets.
    beginPage(area);
    indicatorPlace = "position: absolute; " + placeOf(indicator);
}

void CGalleryHtmlSnippetOutputSystem::addImage(const std::string& source, const std::string& note,
                                               const Rect& box, bool fillsPage) {
    if (source == slideSource)
        slideImage = imageBox(source, box, {0, 0, box.width(), box.height()}, {});
    else
        CHtmlSnippetOutputSystem::addImage(source, note, box, fillsPage);
}

void CGalleryHtmlSnippetOutputSystem::closeSlide() {
    std::string size = formatString("width: %dpx; height: %dpx;", static_cast<int>(std::abs(screen.width())),
                                    static_cast<int>(std::abs(screen.height())));
    slides += "<div class=\"slide\">\n" + slideImage + "<div class=\"msg\" style=\"" + layerStyle() +
              " \">\n<div class=\"wraper\" style=\"" + size + "\">\n" + contentHtml() +
              "</div>\n</div>\n</div>\n";
    slideImage.clear();
    // The style classes stay, so a later slide with text writes the earlier rules again.
    layers = {};
    slideIndexes.push_back(std::move(textIndexes));
    textIndexes.clear();
}

std::string CGalleryHtmlSnippetOutputSystem::getHtml() const {
    std::string dots;
    // One dot for each closed slide.
    for (size_t i = 0; i < slideIndexes.size(); ++i)
        dots += "<span></span>";
    return "<div class=\"slider\" style=\"" + wrapperStyle() + "\">\n<div class=\"slide_group\">\n" + slides +
           "<div class=\"dotted\" style=\"" + indicatorPlace + "\">\n" + dots +
           "</div>\n<div class=\"btn btn_l\">left</div>\n<div class=\"btn "
           "btn_r\">right</div>\n</div>\n</div>\n";
}

}
