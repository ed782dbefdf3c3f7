#pragma once

#include "engine/base/Geometry.h"
#include "engine/model/ALabel.h"
#include "engine/model/CFormFieldResult.h"

#include <string>
#include <vector>

namespace engine {

// What was tapped. The codes stay as they are.
enum ClickType : int {
    ClickNothing = 0, // or a link
    ClickPicture = 2,
    ClickRareCharacter = 3,
    ClickBodyPicture = 4, // with captions
    ClickFootnote = 5,    // or the number of a note that the book hides
    ClickFullScreenPicture = 6,
    ClickFrontCover = 7,
    ClickGallery = 8,
    ClickSignature = 9,
    ClickFixedPicture = 10, // not to be opened
    ClickConLink = 11,
    ClickAudio = 12,
    ClickVideo = 13,
    ClickAcrossPagePicture = 14,
    ClickAnimatedPicture = 15,
    ClickTextInput = 16,
    ClickChoice = 17, // a check box or radio button
    ClickButton = 19,
    ClickSubmit = 20,
};

// The outcome of one tap on a page.
struct CClickResult {
    ClickType type = ClickNothing;
    std::string url;                 // the picture's or the medium's source; of a "conLink" its text
    std::u16string text;             // a footnote's or the captions
    LinkType aType = LinkType::None; // the link around what was tapped
    std::string href;
    std::string tagId;
    int anchorPageIndex = 0; // in the link's file; -1 when the anchor isn't found

    Rect bounds; // in whole pixels
    int imageWidth = 0;
    int imageHeight = 0;
    int backgroundColor = -1; // 0xRRGGBB around a picture

    bool audioControls = false;
    bool audioAutoPlay = false;
    bool audioLoop = false;
    bool isHttpUrl = false;
    std::vector<CFormFieldResult> formResults;
};

}
