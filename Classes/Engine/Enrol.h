#pragma once

void enrolEngine(); // grid warps for the launch
