/*
 * Makes the one shared table on first use and never deletes it.
 */
#include "Scene/SceneEnrolment.h"

SceneEnrolment &sceneEnrolment() {
    static auto *table = new SceneEnrolment();
    return *table;
}
