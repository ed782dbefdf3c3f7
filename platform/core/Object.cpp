#include "platform/core/Object.h"

#include "moc_Object.cpp"
