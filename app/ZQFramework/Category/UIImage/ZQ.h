#pragma once

#include "platform/ui/UIImage.h"

void storeImage(const UIImage& image,
                const QString& key); // among the downloaded ones, under a name of one's own
