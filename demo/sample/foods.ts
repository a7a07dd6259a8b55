/*
 * Turns a plain text table into food records once, when the module is loaded. Each row has three
 * parts divided by bars: the name, eight figures for 100 g and the units with their grams. The
 * figures have no labels; they get their meaning from their place, which must match the order of
 * NUTRIENTS. Ids come from a row's place as well, so the order of the rows matters as much as
 * their content. Nothing checks the rows, so a slip in one shows up as a wrong or missing value,
 * not as an error.
 */
import { NUTRIENTS } from '#core/models/training/nutrition';
import type { Figures, Food } from '../records/nutrition';

/**
 * Rounded figures for showing the app, not for dietary advice. For 100 g: calories, protein, carbohydrates, sugar, fat,
 * saturated fat, fibre, sodium; then the units with their grams.
 */
const TABLE = `
Almond butter|615 21 19 4 56 4 10 0.01|tablespoon 16
Almond drink, unsweetened|15 0.5 0.4 0.1 1.2 0.1 0.3 0.06|cup 240
Almonds|580 21 22 4 50 4 12 0|handful 28
Apple|52 0.3 14 10 0.2 0 2.4 0|medium 180,small 140
Apricots, dried|240 3.4 63 53 0.5 0 7 0.01|piece 8
Asparagus, steamed|22 2.4 4 1.3 0.2 0 2 0.01|spear 15
Aubergine, grilled|35 0.8 9 3 0.2 0 2.5 0|slice 30
Avocado|160 2 8.5 0.7 15 2.1 6.7 0.01|half 75
Bacon, grilled|290 24 0 0 22 8 0 1.7|rasher 20
Bagel, plain|260 10 51 6 1.6 0.4 2 0.45|bagel 95
Baked beans|80 4.7 13 5 0.4 0.1 4 0.25|half tin 200
Banana|89 1.1 23 12 0.3 0.1 2.6 0|medium 120,large 140
Barley, boiled|123 2.3 28 0.3 0.4 0.1 3.8 0|cup 155
Beef mince, lean, cooked|185 27 0 0 8 3.5 0 0.07|portion 125
Beef steak, grilled|205 30 0 0 9 3.6 0 0.06|steak 200
Beetroot, boiled|44 1.7 10 8 0.2 0 2 0.08|beet 50
Black beans, boiled|132 9 24 0.3 0.5 0.1 8.7 0|cup 170
Blackberries|43 1.4 10 5 0.5 0 5.3 0|cup 145
Blueberries|57 0.7 14 10 0.3 0 2.4 0|cup 150,handful 50
Bread, rye|255 8.5 48 4 3.3 0.6 6 0.55|slice 32
Bread, sourdough|260 9 50 2 2 0.4 2.5 0.5|slice 50
Bread, white|265 9 49 5 3.2 0.7 2.7 0.45|slice 36
Bread, wholemeal|245 12 42 4 3.4 0.7 7 0.42|slice 38
Broccoli, steamed|35 2.4 7 1.4 0.4 0.1 3.3 0.04|cup 155,floret 12
Brussels sprouts, boiled|36 2.6 7 1.7 0.5 0.1 2.6 0.02|sprout 20
Bulgur, boiled|83 3 19 0.1 0.2 0 4.5 0.01|cup 180
Butter|720 0.8 0.1 0.1 81 51 0 0.6|teaspoon 5
Cabbage, red|31 1.4 7 4 0.2 0 2.1 0.03|cup 90
Carrot|41 0.9 10 4.7 0.2 0 2.8 0.07|medium 60
Cashews|555 18 30 6 44 8 3.3 0.01|handful 28
Cauliflower, steamed|23 1.8 4 2 0.5 0.1 2.3 0.02|cup 125
Cheese, cheddar|405 25 1.3 0.5 33 20 0 0.65|slice 25
Cheese, cottage|98 11 3.4 2.7 4.3 1.9 0 0.35|cup 220
Cheese, feta|265 14 4 1 21 14 0 1.1|cube 10
Cheese, mozzarella|280 22 2 1 20 13 0 0.5|ball 125
Cheese, parmesan|420 36 3 0.5 29 18 0 1.4|tablespoon 6
Cherries|63 1.1 16 13 0.2 0 2.1 0|cup 140
Chia seeds|485 17 42 0 31 3.3 34 0.02|tablespoon 12
Chicken breast, grilled|165 31 0 0 3.6 1 0 0.07|breast 170
Chicken soup|40 3 4 0.6 1.3 0.4 0.5 0.3|bowl 300
Chicken thigh, roasted|210 26 0 0 11 3 0 0.09|thigh 90
Chickpeas, boiled|164 9 27 5 2.6 0.3 7.6 0.01|cup 165
Chocolate, dark|590 8 46 24 43 25 11 0.02|square 10
Cod, baked|105 23 0 0 0.9 0.2 0 0.08|fillet 150
Courgette|17 1.2 3 2.5 0.3 0.1 1 0.01|medium 195
Couscous, boiled|112 3.8 23 0.1 0.2 0 1.4 0.01|cup 155
Cucumber|15 0.7 3.6 1.7 0.1 0 0.5 0|half 150
Dates|280 2.5 75 63 0.4 0 8 0|date 24
Edamame|121 12 9 2 5 0.6 5 0.01|cup 155
Egg white|52 11 0.7 0.7 0.2 0 0 0.17|white 33
Egg, boiled|155 13 1.1 1.1 11 3.3 0 0.12|egg 50
Egg, scrambled|150 10 1.6 1.4 11 3.3 0 0.15|egg 60
Granola|450 10 62 20 18 3 7 0.05|half cup 55
Grapes|69 0.7 18 15 0.2 0.1 0.9 0|cup 150
Green beans, boiled|35 1.9 8 3.6 0.3 0.1 3.2 0|cup 125
Ham, lean|110 19 1.5 1 3 1 0 1|slice 25
Honey|305 0.3 82 82 0 0 0.2 0|teaspoon 7,tablespoon 21
Hummus|240 8 15 0.6 17 2.4 6 0.42|tablespoon 15
Kale|40 3 5 1 1 0.1 4 0.05|cup 25
Kidney beans, boiled|127 8.7 23 0.3 0.5 0.1 6.4 0|cup 175
Kiwi|61 1.1 15 9 0.5 0 3 0|fruit 70
Lamb chop, grilled|250 26 0 0 16 7 0 0.07|chop 90
Lentils, boiled|116 9 20 1.8 0.4 0.1 8 0|cup 200
Lettuce|15 1.4 2.9 0.8 0.2 0 1.3 0.03|cup 40
Mackerel, smoked|300 21 0 0 24 5 0 0.75|fillet 80
Mango|60 0.8 15 14 0.4 0.1 1.6 0|cup 165
Milk, skimmed|35 3.4 5 5 0.1 0.1 0 0.04|cup 245
Milk, whole|63 3.3 4.7 4.7 3.5 2.2 0 0.04|cup 245
Mushrooms|22 3.1 3.3 2 0.3 0.1 1 0.01|cup 70
Noodles, egg, boiled|138 4.5 25 0.4 2.1 0.4 1.2 0.01|cup 160
Oat drink|46 1 7 4 1.5 0.2 0.8 0.04|cup 240
Oats, rolled|380 13 67 1 6.5 1.1 10 0.01|half cup 40,tablespoon 10
Olive oil|885 0 0 0 100 14 0 0|teaspoon 4.5,tablespoon 13.5
Olives, green|145 1 4 0.5 15 2 3.3 1.5|olive 4
Onion|40 1.1 9 4.2 0.1 0 1.7 0|medium 110
Orange|47 0.9 12 9 0.1 0 2.4 0|medium 130
Orange juice|45 0.7 10 8.4 0.2 0 0.2 0|glass 200
Pasta, white, boiled|158 5.8 31 0.6 0.9 0.2 1.8 0|cup 140
Pasta, wholemeal, boiled|148 6 30 0.8 1.7 0.2 4 0|cup 140
Peach|39 0.9 10 8 0.3 0 1.5 0|medium 150
Peanut butter|595 25 20 8 50 10 6 0.4|tablespoon 16
Pear|57 0.4 15 10 0.1 0 3.1 0|medium 175
Peas, boiled|84 5.4 16 6 0.2 0 5.5 0|cup 160
Pepper, red|31 1 6 4.2 0.3 0 2.1 0|medium 120
Pineapple|50 0.5 13 10 0.1 0 1.4 0|slice 85
Pork loin, roasted|195 28 0 0 9 3 0 0.05|slice 85
Potato, baked|93 2.5 21 1.2 0.1 0 2.2 0.01|medium 175
Prawns, boiled|99 24 0.2 0 0.3 0.1 0 0.3|prawn 10
Pumpkin seeds|560 30 11 1.4 49 8.7 6 0.01|tablespoon 10
Quinoa, boiled|120 4.4 21 0.9 1.9 0.2 2.8 0.01|cup 185
Raisins|300 3 79 60 0.5 0.1 4 0.01|handful 30
Raspberries|52 1.2 12 4.4 0.7 0 6.5 0|cup 125
Rice cake|385 8 81 0.9 2.8 0.6 4 0.03|cake 9
Rice, brown, boiled|123 2.7 26 0.2 1 0.3 1.6 0|cup 195
Rice, white, boiled|130 2.7 28 0.1 0.3 0.1 0.4 0|cup 160
Salmon, baked|206 22 0 0 12 2.5 0 0.06|fillet 150
Salmon, smoked|120 18 0 0 4.5 1 0 1.2|slice 20
Sardines in oil|208 25 0 0 11 1.5 0 0.4|tin 90
Spinach|23 2.9 3.6 0.4 0.4 0.1 2.2 0.08|cup 30
Strawberries|32 0.7 7.7 4.9 0.3 0 2 0|cup 150
Sweet potato, baked|90 2 21 6.5 0.2 0 3.3 0.04|medium 150
Sweetcorn|90 3.3 19 5 1.4 0.2 2.4 0.01|cob 100
Tempeh|195 20 8 0 11 2.5 5 0.01|portion 100
Tofu, firm|140 16 3 0.6 8 1.2 2 0.01|half block 200
Tomato|18 0.9 3.9 2.6 0.2 0 1.2 0.01|medium 120
Tortilla wrap|305 8 51 3 7.5 2.8 3 0.6|wrap 62
Tuna in water|110 25 0 0 1 0.3 0 0.3|tin 120
Turkey breast, roasted|140 30 0 0 2 0.6 0 0.1|slice 30
Walnuts|655 15 14 2.6 65 6 6.7 0|handful 28
Watermelon|30 0.6 7.6 6.2 0.2 0 0.4 0|wedge 280
Whey protein powder|390 78 7 5 6 3.5 0 0.2|scoop 30
Yoghurt, Greek, fat free|59 10 3.6 3.2 0.4 0.1 0 0.04|pot 170
Yoghurt, plain|63 3.5 4.7 4.7 3.3 2.1 0 0.05|pot 150`;

/** Far above the ids of the records: the check of who owns a record goes by its id. */
const FIRST_ID = 90_000_000;

/** The food database, which every business shares. */
export const FOODS: readonly Food[] = TABLE.trim()
  .split('\n')
  .map((line, index) => {
    // Only the bar divides a row, so a name may hold commas, as "Almond drink, unsweetened" does.
    // The empty defaults stand in for a missing part and keep the type a string. The trim before
    // the split drops the line break that opens the table; with it, an empty food would come first
    // and push every id up by ten.
    const [name = '', figures = '', units = ''] = line.split('|');
    // Ids lie ten apart to leave room for the units. Apple, the fourth row, has index 3 and gets
    // 90000030; its units medium and small get 90000031 and 90000032. Nine units fit, and a tenth
    // would take the id of the next food. A row put in the middle moves the ids of all foods below
    // it, so a record that holds such an id would then point to another food.
    const id = FIRST_ID + index * 10;
    // Exactly one space has to stand between figures. A second one gives an empty piece, which
    // Number turns into 0, and moves the later figures one column along. A piece that is no number
    // becomes NaN.
    const values = figures.split(' ').map(Number);
    // For Apple the columns give 52 calories, 0.3 protein, 14 carbohydrates and so on. The cast to
    // Figures hides a short row from the type checker: its last nutrients would be undefined. A
    // unit is cut at its last space, since its name may have several words: "half cup 40" becomes
    // "half cup" with 40 grams, and the olive oil's "tablespoon 13.5" keeps its fraction.
    return {
      id: String(id),
      name,
      gram: 100,
      figures: Object.fromEntries(NUTRIENTS.map((nutrient, column) => [nutrient, values[column]])) as Figures,
      units: units.split(',').map((unit, place) => ({
        id: String(id + place + 1),
        nutrition_weight_unit_name: unit.slice(0, unit.lastIndexOf(' ')),
        gram: Number(unit.split(' ').at(-1)),
      })),
    };
  });
