/*
 * Makes the shared table on first use and never frees it.
 */
#include "Engine/EngineEnrolment.h"

EngineEnrolment &engineEnrolment() {
    static auto *table = new EngineEnrolment();
    return *table;
}
