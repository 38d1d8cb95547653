/*
 * Turns scale steps into one sequence; a step of 1.2 about a rest of 0.5 scales to 0.6.
 */
#include "Engine/ScaleSteps.h"

Action *scaleSteps(std::span<const ScaleStep> steps, float restX, float restY) {
    std::vector<Action *> actions;
    for (const ScaleStep &step : steps) actions.push_back(act::scaleTo(step.time, step.x * restX, step.y * restY));
    return act::sequence(actions);
}
