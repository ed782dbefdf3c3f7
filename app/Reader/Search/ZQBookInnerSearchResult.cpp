#include "app/Reader/Search/ZQBookInnerSearchResult.h"

#include "platform/ui/NSAttributedString.h"

// The text may be longer than its elements are many, so the keyword may stand further on than they say.
NSAttributedString ZQBookInnerSearchResult::attributedContent() const {
    const qsizetype earliest = std::min(keywordRange.location - contentRange.location, contentStr.size());
    const qsizetype start = std::max(earliest, contentStr.indexOf(keyword, earliest, Qt::CaseInsensitive));
    NSAttributedString text(contentStr);
    text.addAttribute(NSForegroundColorAttributeName, QColor(0, 116, 225),
                      {start, std::min(keyword.size(), contentStr.size() - start)});
    return text;
}
