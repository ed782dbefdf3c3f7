#pragma once

#include "platform/ui/UIImageView.h"

// Shows the cover of an imported book, known by its file's name. The placeholder is there while the cover is
// made, and when it can't be. A view shows what it was asked for last.
void setImageWithPDFBookName(UIImageView* view, const QString& bookName, const QSizeF& size,
                             const UIImage& placeholder);
void setImageWithEpubBookName(UIImageView* view, const QString& bookName, const QSizeF& size,
                              const UIImage& placeholder);

void cancelImportedBookCover(UIImageView* view); // before the view shows a picture of another kind
