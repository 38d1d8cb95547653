/*
 * Hands out one shared table, created at first use and never destroyed.
 */
#include "Level/LevelEnrolment.h"

LevelEnrolment &levelEnrolment() {
    static auto *table = new LevelEnrolment();
    return *table;
}
