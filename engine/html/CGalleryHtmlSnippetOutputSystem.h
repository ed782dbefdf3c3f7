#pragma once

#include "engine/html/CHtmlSnippetOutputSystem.h"

namespace engine {

// Writes the pictures of a gallery as the slides of a slider.
class CGalleryHtmlSnippetOutputSystem : public CHtmlSnippetOutputSystem {
public:
    // The area of the gallery and, in it, that of the dots which tell where one is.
    CGalleryHtmlSnippetOutputSystem(const Rect& area, const Rect& indicator, const std::string& filePath);

    // What is drawn from here on belongs to the slide with this picture.
    void beginSlide(const std::string& source) { slideSource = source; }
    void closeSlide();

    std::string getHtml() const override;
    void addImage(const std::string& source, const std::string& note, const Rect& box,
                  bool fillsPage) override;

private:
    std::string indicatorPlace;
    std::string slideSource;
    std::string slideImage;
    std::string slides;
};

}
