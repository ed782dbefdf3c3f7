#pragma once

#include "engine/model/BaseElement.h"
#include "engine/model/TagKind.h"

#include <string_view>

namespace engine {

// White space beside most tags gets no element. Where it parted two things on one line, the second one is
// told so. The same goes for places where a line may end.
class DroppedSpace {
public:
    void startTag(std::string_view name, TagKind kind);
    void endTag(TagKind kind);
    // The tag that began last is a block whose style puts it among the words around it.
    void stayInLine() { after = before; }
    // A drawing that stands among words has ended.
    void endDrawingInText() { after = After::Word; }
    void noteDropped();
    // Each element that the document gets, in order.
    void noteElement(BaseElement& element);

private:
    enum class After { Space, Word, WordAndDroppedSpace };

    After after = After::Space;
    After before = After::Space; // the last tag
    bool mayBreak = false;
    int tightDepth = 0; // of the tags in a formula or a ruby, between which white space means nothing
};

}
