"""What a player takes along in the bag: guards for the lure, snacks for the fish, treasures of the captain.

Helpers are about one unit large and look towards +Z. Each rarer one of a kind is one richer: common ones are of plain
stuff, rare ones have a metal part, epic ones glow a little, legendary ones have gold and light.

To add one, write a function that returns Toy(shape), and put it into HELPERS. What `.follow("Tail")` says moves while
somebody looks at it, as `Tail=(place, move)` says.
"""
from guards import blowfish_guard, cork_guard, kraken_guard, shell_guard
from snacks import minnow_snack, reef_snack, rocket_snack, shrimp_snack
from treasures import captains_advice, captains_logbook, captains_secret, captains_story

# art number: (name, rarity, recipe)
HELPERS = {
    1: ("Cork Guard", "common", cork_guard),
    2: ("Shell Guard", "rare", shell_guard),
    3: ("Blowfish Guard", "epic", blowfish_guard),
    4: ("Kraken Guard", "legendary", kraken_guard),
    5: ("Shrimp Snack", "common", shrimp_snack),
    6: ("Minnow Snack", "rare", minnow_snack),
    7: ("Reef Snack", "epic", reef_snack),
    8: ("Rocket Snack", "legendary", rocket_snack),
    9: ("Captain's Advice", "common", captains_advice),
    10: ("Captain's Story", "rare", captains_story),
    11: ("Captain's Secret", "epic", captains_secret),
    12: ("Captain's Log", "legendary", captains_logbook),
}
