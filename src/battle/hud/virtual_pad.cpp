/*
 * Registers the joystick as a component; TouchStick supplies its behavior.
 */
#include "battle/hud/virtual_pad.h"

#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(VirtualPad)
