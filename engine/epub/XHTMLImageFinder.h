#pragma once

#include "engine/xml/XMLReader.h"

#include <string>

namespace engine {

/// Finds the image of a page that shows just one, such as a cover.
class XHTMLImageFinder : public XMLReader {
public:
    /// The page's only image, or an empty path.
    static std::string findOnlyImage(const std::string& page);

protected:
    void onStartTag(const char* tag, const char** attributes) override;

private:
    XHTMLImageFinder() { setHtmlMode(true); }

    std::string image;
};

}
