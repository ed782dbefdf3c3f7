/*
 * Registers the cell of the picture picker with the class registry.
 */
#include "app/Shared/Pictures/DefaultImageCell.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(DefaultImageCell)

#include "moc_DefaultImageCell.cpp"
