#include "platform/core/DeepStacks.h"

// Before the first input: as much room as the application has.
extern "C" int LLVMFuzzerInitialize(int*, char***) {
    useDeepStacks();
    return 0;
}
