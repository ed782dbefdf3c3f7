#include "app/Reader/Search/ZQBookInnerSearchResult.h"

#include "app/Services/OpenBooks/Kernel/ZQKernel.h"
#include "platform/ui/NSAttributedString.h"

// The text has no hidden elements and some spaces more, so the keyword may stand a little before or behind
// the place that its elements tell.
NSAttributedString ZQBookInnerSearchResult::attributedContent() const {
    // Both in traditional characters, as the book may show either form.
    const QString text = ZQKernel::convertStringBig5(contentStr), word = ZQKernel::convertStringBig5(keyword);
    const qsizetype told = std::min(keywordRange.location - contentRange.location, contentStr.size());
    const qsizetype before = text.lastIndexOf(word, told, Qt::CaseInsensitive),
                    behind = text.indexOf(word, told, Qt::CaseInsensitive);
    const bool isBehind = behind >= 0 && (before < 0 || behind - told < told - before);
    const qsizetype start = isBehind ? behind : before >= 0 ? before : told;
    NSAttributedString content(contentStr);
    content.addAttribute(NSForegroundColorAttributeName, QColor(0, 116, 225),
                         {start, std::min(keyword.size(), contentStr.size() - start)});
    return content;
}
