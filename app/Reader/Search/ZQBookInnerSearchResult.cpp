#include "app/Reader/Search/ZQBookInnerSearchResult.h"

#include "app/Services/OpenBooks/Kernel/ZQKernel.h"
#include "platform/ui/NSAttributedString.h"

// The text may be longer than its elements are many, so the keyword may stand further on than they say.
NSAttributedString ZQBookInnerSearchResult::attributedContent() const {
    const qsizetype earliest = std::min(keywordRange.location - contentRange.location, contentStr.size());
    // Both in traditional characters, as the book may show either form.
    const QString text = ZQKernel::convertStringBig5(contentStr), word = ZQKernel::convertStringBig5(keyword);
    const qsizetype start = std::max(earliest, text.indexOf(word, earliest, Qt::CaseInsensitive));
    NSAttributedString content(contentStr);
    content.addAttribute(NSForegroundColorAttributeName, QColor(0, 116, 225),
                         {start, std::min(keyword.size(), contentStr.size() - start)});
    return content;
}
